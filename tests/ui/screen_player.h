#pragma once

#include "core/save/save_folder.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"

#include <initializer_list>
#include <string>
#include <string_view>

/// Plays the whole game through its screens. Their elements are named as in control mode: "UpgradePanel/Buy".
struct ScreenPlayer {
    ScreenPlayer() { game.Load(); }

    /// Commands of control mode, then a second in which the screens follow.
    void Do(std::initializer_list<std::string> commands)
    {
        for (const std::string& command : commands) {
            game.Command(command);
        }
        game.Command("advance 1");
    }
    static bool Sees(std::string_view element) { return !engine::ui::FindAll(element).empty(); }
    static bool CanTap(std::string_view element)
    {
        return Sees(element) && engine::ui::Describe(engine::ui::FindActive(element)).usable;
    }
    static std::string Read(std::string_view element)
    {
        return engine::ui::TextOn(engine::ui::FindActive(element));
    }

    SaveFolder folder;
    RunningGame game{folder.path};
};
