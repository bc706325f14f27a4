#pragma once

#include "tutorial/companion.h"
#include "tutorial/pointer.h"
#include "tutorial/step.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tutorial {

/// What a step tells and shows with. One step at a time has its turn: the others wait, and begin when what
/// they have to say is true.
class Guide {
public:
    using Condition = std::function<bool()>;
    static constexpr const char* Orrin = "Main/tutorial_companion_name_02";

    Guide(const Step& played, int& savedSubstep, Companion& orrin, Pointer& hand)
        : step(played), substep(savedSubstep), companion(orrin), pointer(hand)
    {
    }

    /// Saved: for what the game itself doesn't remember.
    int& Substep() const { return substep; }

    /// In the big panel, as soon as the player looks at his hangar with nothing open. Ends when he has read
    /// it.
    engine::Routine Say(std::string term, std::string portrait = "pointing",
                        std::optional<Spot> framed = {}) const;
    /// The same at once, over whatever is on the screen.
    engine::Routine SayHere(std::string term, std::string portrait = "pointing",
                            std::string speaker = Orrin) const;

    struct Line {
        std::string term;
        /// There is no need for it any more.
        Condition needless{};
        std::string portrait = "happy";
        bool overChest = false;
        /// Where alone it makes sense. It waits for that, and goes with it.
        Condition fits{};
        Pointer::Aim shown{};
    };
    /// In the bubble. It goes with a tap on it, after a while, or with a launch.
    engine::Routine Remark(Line line) const;

    struct Way {
        /// As the pointer takes them: the last step first.
        std::vector<Spot> targets;
        std::string term{}; ///< said on the way
        std::function<void()> look{};
        std::string portrait = "happy";
        /// The substep that keeps that the term was said, for a step that may begin anew on the way.
        int told = 0;
    };
    /// Points the way until the player has come to its end. He may do whatever else he likes.
    engine::Routine Lead(Way way, Condition done) const;
    [[nodiscard]] std::shared_ptr<Pointer::Aim> PointAt(Pointer::Aim aim) const;
    /// For what must not happen while somebody else speaks or leads.
    engine::Routine TakeTurn(std::optional<Turn>& turn, Condition isGood) const;

    /// The hangar is on the screen, and nothing lies over it.
    static bool IsCalm();
    static engine::Routine Calm();
    /// Ends when something has been so for that long without a break.
    static engine::Routine Lasting(Condition holds, int seconds);

private:
    bool IsMain() const { return static_cast<int>(step.id) < 100; }
    engine::Routine Tell(std::string term, std::string portrait, std::string speaker, Condition isGood,
                         std::optional<Spot> framed) const;
    /// Ends with the turn at a good moment, or without it when there is no need any more.
    engine::Routine TakeTurn(std::optional<Turn>& turn, Condition isGood, Condition isOver) const;

    const Step& step;
    int& substep;
    Companion& companion;
    Pointer& pointer;
};

} // namespace tutorial
