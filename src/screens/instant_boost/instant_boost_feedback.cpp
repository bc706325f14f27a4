#include "screens/instant_boost/instant_boost_feedback.h"

#include "boosts/actors/instant_boost_manager.h"
#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/text/time_format.h"
#include "screens/boost_hub/income_boost_ui_popup.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(InstantBoostFeedback);

void InstantBoostFeedback::Bind(engine::ui::Parts& parts)
{
    parts.Bind("DogGlow", glow);
    parts.Bind("DogBoost", badge);
    parts.Bind("DogBoost/Ring", ring);
    parts.Bind("DogBoost/Note", secondsLeft);
}

void InstantBoostFeedback::OnCreate()
{
    if (auto* boosts = core::Find<boosts::IncomeBoostManager>()) {
        subscriptions += boosts->OnBoostActivated.Subscribe([this] { Evaluate(); });
        subscriptions += boosts->OnBoostExpired.Subscribe([this] { Evaluate(); });
    }
    badge->OnClick.Always([] { PersistentUI::Current()->Find<IncomeBoostUIPopup>()->Setup(); });
}

void InstantBoostFeedback::Evaluate()
{
    const auto* dog = core::Find<boosts::InstantBoostManager>();
    const bool isBoosted = dog && dog->ActiveBoost();
    glow->SetActive(isBoosted);
    badge->Owner().SetActive(isBoosted);
    if (isBoosted && IsRunning() && !counting) {
        counting = Start(CountDown());
    }
}

engine::Routine InstantBoostFeedback::CountDown()
{
    const auto& dog = core::Get<boosts::InstantBoostManager>();
    while (const auto* boost = dog.ActiveBoost()) {
        const double left = std::max(0.0, boosts::TimeLeft(*boost).TotalSeconds());
        ring->look.sweep = static_cast<float>(std::min(1.0, left / std::max(1.0, dog.Duration())));
        ring->Refresh();
        secondsLeft->SetText(
            foundation::TimeFormatter::FormatSingleUnit(left, foundation::TimeFormatterUnit::Seconds));
        co_await engine::Seconds{1};
    }
}

} // namespace ui
