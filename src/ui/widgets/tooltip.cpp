#include "ui/widgets/tooltip.h"

#include "core/game_info.h"
#include "core/session.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(Tooltip);

namespace {
engine::Ref<Tooltip> activeTooltip;
}

void Tooltip::Bind(engine::ui::Parts& parts)
{
    opener = parts.Find<engine::Object>("OpenButton");
    parts.Bind("Bubble", container);
    container->SetActive(false);
}

void Tooltip::OnCreate()
{
    if (opener) {
        subscriptions += opener->Get<engine::ui::Button>()->OnClick.Subscribe([this] { OpenFor(*opener); });
    }
}

void Tooltip::OpenFor(engine::Object& thing)
{
    if (container->IsActiveSelf() && opener.Get() == &thing) {
        Close();
    } else {
        opener = &thing;
        Open();
    }
}

void Tooltip::Open()
{
    if (activeTooltip) {
        activeTooltip->Close();
    }
    if (CanShow()) {
        activeTooltip = this;
        container->SetActive(true);
        Start(engine::ui::Appear(container->rect));
        waiting = Start(CloseAtNextTouch());
    }
}

void Tooltip::Close()
{
    if (activeTooltip.Get() == this) {
        activeTooltip = nullptr;
    }
    container->SetActive(false);
    waiting.Stop();
}

bool Tooltip::CanShow() const
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    return !hangar || !hangar->Info().CurrentObjective() ||
           hangar->Info().CurrentObjective()->state != core::ObjectiveStateEnum::MissionEndObjectiveState;
}

engine::Routine Tooltip::CloseAtNextTouch()
{
    const auto isElsewhere = [this](const engine::input::Touch& touch) {
        // What a touch of its own thing does is up to the click.
        return touch.phase == engine::input::Phase::Began && touch.pressed.Get() != opener.Get();
    };
    do {
        co_await engine::NextFrame;
    } while (std::ranges::none_of(engine::input::Touches::Get().All(), isElsewhere));
    Close();
}

} // namespace ui
