#include "ui/popups/quiet_moments.h"

#include "core/session.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/ui/touch.h"
#include "production/launch/is_launching.h"
#include "services/ads/ad_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/hud/stage_over_game.h"

#include <algorithm>
#include <deque>
#include <exception>
#include <utility>

namespace ui::QuietMoments {

namespace {

/// Ends with the game that it belongs to, and what still waits there too.
class Queue final : public engine::Component {
public:
    void Add(std::function<void()> open)
    {
        waiting.push_back(std::move(open));
        if (!isServing) {
            Start(Serve());
        }
    }

private:
    engine::Routine Serve()
    {
        isServing = true;
        while (!waiting.empty()) {
            if (!IsNow()) {
                co_await engine::Until{IsNow};
            }
            const auto open = std::move(waiting.front());
            waiting.pop_front();
            try {
                open();
            } catch (const std::exception& error) {
                engine::Log::Error("[Popups] What waited for a quiet moment can't open: {}", error.what());
            }
        }
        isServing = false;
    }

    std::deque<std::function<void()>> waiting;
    bool isServing = false;
};

} // namespace

bool IsAsked()
{
    const CloseableUIManager* windows = CloseableUIManager::Current();
    const auto* top = windows ? dynamic_cast<const OverlayedCloseableUI*>(windows->CurrentOpen()) : nullptr;
    return top && top->DimsGame();
}

bool IsTaken()
{
    const auto* ads = core::Find<services::AdManager>();
    const PersistentUI* hud = PersistentUI::Current();
    const FeedbackManager* feedback = FeedbackManager::Current();
    return production::IsLaunching() || IsAsked() || StageOverGame::IsOpen() || (ads && ads->IsShowing()) ||
           (hud && hud->IsNewsHeld()) || (feedback && feedback->ItemEarned().IsOpen());
}

bool IsNow()
{
    return !IsTaken() &&
           std::ranges::none_of(engine::input::Touches::Get().All(), &engine::input::Touch::IsDown);
}

void Await(std::function<void()> open)
{
    static engine::Ref<Queue> queue;
    if (!queue) {
        queue = engine::Object::Create("QuietMoments", &core::GameSession::Current()->Context()).Add<Queue>();
    }
    queue->Add(std::move(open));
}

} // namespace ui::QuietMoments
