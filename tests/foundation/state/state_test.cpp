/*
 * Checks two state machines. StateMachine moves between objects that ask for their own
 * replacement, and the states log their begin, leave and update, so the text shows how these
 * interleave. ManualStateMachine shows one of several child objects, chosen by the type of its
 * component.
 */
#include "foundation/spare/state_machine.h"
#include "foundation/state/manual_state_machine.h"

#include <doctest/doctest.h>

#include <string>

using namespace foundation;

namespace {

// Follows next when it has one and ends the machine when it is the last. All states write to the
// one log through Context.
struct Named : BaseState<std::string*> {
    Named(std::string* log, std::string itsName, std::shared_ptr<IState> itsNext, bool isLast = false)
        : BaseState(log), name(std::move(itsName)), next(std::move(itsNext)), last(isLast)
    {
    }
    void OnBegin() override { *Context += name + "+ "; }
    void OnLeave() override { *Context += name + "- "; }
    void Update() override
    {
        if (next) {
            TransitionTo(next);
        } else if (last) {
            End();
        }
        *Context += name + "! "; // still alive after the change
    }

    std::string name;
    std::shared_ptr<IState> next;
    bool last;
};

// The looks differ by type alone, which is what the machine selects them by.
struct Look : engine::Component {};
struct LookA : Look {};
struct LookB : Look {};

} // namespace

TEST_CASE("a state may replace itself from its own update")
{
    engine::World world;
    std::string log;
    auto second = std::make_shared<Named>(&log, "b", nullptr, true);
    auto first = std::make_shared<Named>(&log, "a", std::move(second));
    StateMachine<State> machine(first);
    const Named& late = *first;
    // Gives up the test's own pointer and keeps a weak one, so that from here only the machine
    // decides how long the first state lives. The reference above stays usable just as long.
    std::weak_ptr<State> left = std::exchange(first, nullptr);
    int exits = 0;
    const auto exit = machine.OnExitStateMachine.Subscribe([&] { ++exits; });

    machine.Update();
    // The change happens inside the update: b has begun before a writes its last word, so a must
    // not be freed yet.
    CHECK(log == "a+ a- b+ a! ");
    late.OnStateChangeRequest.Raise(nullptr); // an old state no longer drives the machine
    CHECK(machine.Running);
    world.Step(0.5);
    // The step lets go of the state that was left, so late must not be used any more.
    CHECK(left.expired());
    CHECK(machine.CurrentState().TimeInState() == 0.5);

    machine.Update();
    // The machine ended in the update before, so this one neither logs nor raises the exit again.
    machine.Update();
    CHECK(log == "a+ a- b+ a! b! ");
    CHECK(exits == 1);
    CHECK_FALSE(machine.Running);
}

TEST_CASE("one look is shown at a time")
{
    engine::World world;
    engine::Object& parent = engine::Object::Create("Parent");
    LookA& a = engine::Object::Create("A", &parent).Add<LookA>();
    LookB& b = engine::Object::Create("B", &parent).Add<LookB>();
    ManualStateMachine<Look> machine(parent);
    // Building the machine hides the looks until one is chosen.
    CHECK_FALSE(a.Owner().IsActive());
    CHECK(machine.ActiveState() == nullptr);

    machine.ChangeState<LookA>();
    machine.ChangeState<LookB>();
    CHECK_FALSE(a.Owner().IsActive());
    CHECK(b.Owner().IsActive());

    machine.DisableAll();
    // The same look as before: it has to be shown again after DisableAll, not taken for already
    // active.
    machine.ChangeState<LookB>();
    CHECK(b.Owner().IsActive());
    // When nothing matches, the answer is null and the current look stays.
    CHECK(machine.ChangeState([](const Look&) { return false; }) == nullptr);
    CHECK(b.Owner().IsActive());
    // The exact type counts: LookA and LookB derive from Look, but neither is found as one.
    CHECK_THROWS_AS(machine.ChangeState<Look>(), std::out_of_range);

    engine::Object::Create("C", &parent).Add<LookB>();
    // Two children of one type would make the choice ambiguous.
    CHECK_THROWS_AS(machine.Setup(parent), std::logic_error);
}
