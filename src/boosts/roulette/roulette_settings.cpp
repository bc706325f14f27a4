#include "boosts/roulette/roulette_settings.h"

#include "boosts/roulette/roulette_prize.h"
#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "services/remote_config/remote_config_object.h"

#include <fmt/format.h>

#include <algorithm>

namespace boosts {

namespace {

services::RemoteConfigObject<RouletteSettings> Remote{"rouletteSettings"};

bool IsPayable(const economy::Price& price)
{
    switch (price.type) {
    case economy::PriceType::Free:
    case economy::PriceType::Ad:
    case economy::PriceType::IAP:
        return true;
    case economy::PriceType::Currency:
        return price.currency.amount > 0 && price.currency.type != core::CurrencyType::Resource;
    }
    return false; // a kind that this version doesn't know
}

} // namespace

std::string FindFault(const RouletteSettings& settings)
{
    if (settings.presets.empty() || settings.spinSettings.empty()) {
        return "it has no slices or no spins";
    }
    if (!std::ranges::all_of(settings.spinSettings, IsPayable)) {
        return "a spin can't be paid";
    }
    for (const RouletteSettings::Preset& preset : settings.presets) {
        // What is won leaves the wheel, and one slice alone is no wheel.
        if (preset.rewards.size() < settings.spinSettings.size() + 1) {
            return "there are too few slices for all spins";
        }
        if (preset.rewards.size() != settings.presets[0].rewards.size()) {
            return "its presets have different numbers of slices";
        }
        for (const RouletteSlice& slice : preset.rewards) {
            if (!(slice.baseSpinChance >= 0)) {
                return fmt::format("{} has no chance", slice.sliceId);
            }
            if (!ToPrize(slice.reward)) {
                return fmt::format("{} gives nothing", slice.sliceId);
            }
        }
    }
    return {};
}

const RouletteSettings& CurrentRouletteSettings()
{
    const RouletteSettings& remote = Remote.Value();
    if (!remote.presets.empty() || !remote.spinSettings.empty()) {
        const std::string fault = FindFault(remote);
        if (fault.empty()) {
            return remote;
        }
        engine::Log::Error("[Roulette] The remote wheel isn't used: {}", fault);
    }
    return economy::JsonDatabase<RouletteSettings>();
}

} // namespace boosts
