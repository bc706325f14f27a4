#include "screens/hud/launch_reward_ui.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/player/rewards.h"
#include "engine/scene/object.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "ui/looks/item_picture.h"

#include <string>

namespace ui {

REGISTER_COMPONENT(LaunchRewardUI);

using economy::Rewards;

void LaunchRewardUI::OnEnable()
{
    if (const core::GameSession* session = core::GameSession::Current()) {
        Setup(session->Model().totalRocketsLaunched);
    }
}

void LaunchRewardUI::Setup(int rocketsCount) const
{
    std::vector<engine::Object*> entries;
    for (const auto& child : Owner().Children()) {
        if (child->Name() == "LaunchMark") {
            entries.push_back(child.get());
        }
    }
    if (entries.empty()) {
        return;
    }
    const int made = rocketsCount % static_cast<int>(entries.size());
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
        const engine::Object& entry = *entries[static_cast<std::size_t>(i)];
        const int rocket = rocketsCount - made + i + 1;
        const bool locked = i >= made;
        const bool isNext = i == made; // what this launch brings
        const std::string_view chest = Rewards::GetLaunchReward(rocket, false);
        // Neighbours take turns above and below the line, so that they don't overlap.
        const bool upper = i == 0 || i % 2 == 0 || Rewards::GetLaunchReward(rocket - 1, false).empty();
        for (const bool isUpper : {true, false}) {
            auto& picture = *entry.Child(isUpper ? "Upper" : "Lower")->Get<engine::ui::Picture>();
            const bool shown = !chest.empty() && isUpper == upper;
            picture.Owner().SetActive(shown);
            if (shown) {
                picture.SetSource(ItemPicture(chest));
                picture.Area().SetAlpha(isNext ? 1 : locked ? 0.8f : 0.3f);
                picture.Owner().rect->SetScale(isNext ? 1.25f : 1);
            }
        }
        engine::ui::ApplyStyle(*entry.Child("Dot"), locked ? "launchDotLocked" : "launchDot");
    }
}

} // namespace ui
