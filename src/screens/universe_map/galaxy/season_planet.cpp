#include "screens/universe_map/galaxy/season_planet.h"

#include "core/session.h"
#include "economy/openings.h"
#include "engine/data/file.h"
#include "progression/seasons/season_manager.h"

namespace ui {

namespace {

class Station final : public MapModel {
public:
    using MapModel::MapModel;

protected:
    void Paint(std::string_view clip) override
    {
        const bool isDark = clip == "Locked";
        Body().saturation = isDark ? 0.35f : 1;
        Body().tint = isDark ? engine::Colour::Hex(0x8A80C8) : engine::Colour();
    }
};

/// Empty when this version doesn't have the season that is named.
std::string ModelNow(const progression::SeasonManager& seasons)
{
    const std::string& name = seasons.Season().bundleId;
    const std::string model = name + (seasons.IsOpen() ? "_station_planet" : "_station_idle");
    return !name.empty() && engine::ReadAsset("models/" + model + ".glb") ? model : "";
}

} // namespace

void SeasonPlanet::OnAttach()
{
    BasePlanet::OnAttach();
    subscriptions += core::Get<progression::SeasonManager>().OnChange.Subscribe([this] { EvaluateState(); });
}

progression::HangarState SeasonPlanet::Evaluate() const
{
    return core::Get<progression::SeasonManager>().State();
}

void SeasonPlanet::Show(progression::HangarState state)
{
    if (const std::string wanted = ModelNow(core::Get<progression::SeasonManager>()); wanted != model) {
        model = wanted;
        if (station) {
            station->Owner().Destroy();
            station->Show("");
        }
        station = nullptr;
        if (!model.empty()) {
            station = MapModel::Make<Station>(Owner(), {}, model);
            station->SetInView(IsInView());
        }
    }
    const bool isKnown = economy::IsOpen(economy::Opening::Seasons);
    Owner().SetActive(station && state != progression::HangarState::Hidden);
    if (station) {
        station->Show(isKnown ? "Unlocked" : "Locked");
    }
}

void SeasonPlanet::ShowInView(bool isInView)
{
    if (station) {
        station->SetInView(isInView);
    }
    OnView(isInView);
}

} // namespace ui
