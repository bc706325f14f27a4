#include "screens/cloud_save/other_device_toast.h"

#include "core/session.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "services/cloud/cloud_save.h"
#include "ui/hud/news_place.h"

namespace ui {

REGISTER_COMPONENT(OtherDeviceToast);

void OtherDeviceToast::Connect(PersistentUI&)
{
    if (core::Find<services::CloudSave>()) {
        subscriptions += core::GameSession::Current()->OnGameSessionInitialized.Subscribe([this] {
            if (core::Get<services::CloudSave>().TakeNewsOfOtherDevice()) {
                Owner().SetActive(true);
            }
        });
    }
}

void OtherDeviceToast::OnEnable()
{
    Owner().rect->SetAlpha(0);
    Start(Show());
}

engine::Routine OtherDeviceToast::Show()
{
    constexpr double longEnoughToRead = 5;
    const PersistentUI& hud = *PersistentUI::Current();
    while (hud.IsNewsHeld() || !hud.Toasts().Get<NewsPlace>()->MakeRoomFor(Owner())) {
        co_await engine::Seconds{0.25};
    }
    Owner().rect->SetAlpha(1);
    co_await engine::ui::Appear(Owner().rect);
    co_await engine::Seconds{longEnoughToRead};
    co_await engine::ui::Fade(Owner().rect, 0, 0.25);
    Owner().SetActive(false);
}

} // namespace ui
