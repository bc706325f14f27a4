#pragma once

#include "core/save/research_models.h"
#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "economy/leaders/leader_config.h"

#include <string>
#include <string_view>

namespace economy {
class Reward;
struct Currency;
} // namespace economy

namespace progression {
struct Achievement;
}

namespace ui {

/// The picture of a catalogue item, of a resource, of a currency.
std::string ItemPicture(std::string_view itemId);
std::string ResourcePicture(core::ArtifactResource resource);
std::string CurrencyPicture(core::CurrencyType currency);
/// From 96 units on: the real thing instead of its sign.
std::string LargeCurrencyPicture(core::CurrencyType currency);
/// Of an amount: much Space Cash is a heap.
std::string LargeCurrencyPicture(const economy::Currency& amount);
/// A thing of the running season: its "icon", "coin" or "coins"; without a season the other picture.
std::string SeasonPicture(std::string_view thing, std::string_view otherwise);
/// Of what a reward is going to give, whichever kind that is.
std::string RewardPicture(const economy::Reward& reward);

// Places

/// The planet on which a hangar stands; one that is still to come for none.
std::string PlanetPicture(core::HangarId hangar);
/// The hangar itself, as a backdrop for pages.
std::string HangarBackground(core::HangarId hangar);

// Work

std::string ResearchPicture(core::ResearchId research);
/// Of what it is about.
std::string AchievementPicture(const progression::Achievement& achievement);
/// A leader's skill, also while it is at work.
std::string SkillPicture(economy::WorkerBoostEffect skill, bool isBoosting = false);

} // namespace ui
