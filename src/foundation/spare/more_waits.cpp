/*
 * Lets routines wait for a game session, judged by a replaceable test, or for an event. The
 * session test is looked up at each check, so a wait already under way follows a newly set one.
 */
#include "foundation/spare/more_waits.h"

namespace foundation {

namespace {

std::function<bool()>& GameSessionTest()
{
    static std::function<bool()> exists = [] { return false; };
    return exists;
}

} // namespace

engine::Until Yielder::WaitForGameSession()
{
    return {[] { return GameSessionTest()(); }};
}

void Yielder::SetGameSessionTest(std::function<bool()> exists)
{
    GameSessionTest() = std::move(exists);
}

EventAwaiter::EventAwaiter(engine::Event<>& event)
    : subscription(event.Subscribe([this] {
          *arrived = true;
          subscription.End();
      }))
{
}

engine::Until EventAwaiter::Task() const
{
    // Shares the flag, so the wait may outlive the awaiter.
    return {[waited = arrived] { return *waited; }};
}

} // namespace foundation
