#pragma once

#include "devtools/options/option.h"

/// A subject's options each. They need the game that they change: without one they throw.
namespace devtools::Groups {

OptionGroup Time();
OptionGroup Missions();
OptionGroup Seasons();
OptionGroup Currencies();
OptionGroup Resources();
OptionGroup Leaders();
OptionGroup Boosts();
OptionGroup Surprises();
OptionGroup LootBoxes();
OptionGroup Shop();
OptionGroup DailyRewards();
OptionGroup Progress();
OptionGroup Achievements();
OptionGroup Ads();
OptionGroup Social();
OptionGroup Saves();
OptionGroup System();

} // namespace devtools::Groups
