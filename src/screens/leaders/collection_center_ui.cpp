/*
 * Runs the leaders' page on top of CollectionCenter, which knows whether it is open and which
 * hangar is selected. The footer tab asks the center to open, and the center's events then open or
 * close the page. Each change of hangar ends in HandleHangarChanged, which brings the stage, the
 * active leader and the selected card in line. The game itself enters the selected hangar in
 * OnClosed.
 */
#include "screens/leaders/collection_center_ui.h"

#include "core/game_info.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "engine/scene/world.h"
#include "engine/ui/registry.h"
#include "production/leaders/collection_center.h"
#include "screens/leaders/leader_detail_ui.h"
#include "ui/command_table/command_table_tab.h"

namespace ui {

REGISTER_COMPONENT(CollectionCenterUI);

using production::CollectionCenter;
using production::SuperWorkerView;

void CollectionCenterUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Active", active);
    parts.Bind("Collection", cards);
    parts.Bind("Beside", beside);
}

void CollectionCenterUI::Connect(PersistentUI& hud)
{
    auto& center = core::Get<CollectionCenter>();
    hud.Footer().Child(tab)->Get<CommandTableTab>()->SetScreen(*this, [&center] { center.Open(); });
    subscriptions += center.OnCollectionOpen.Subscribe([this] { Open(); });
    subscriptions += center.OnCollectionClose.Subscribe([this] { SilentClose(); });
    // A season that ends takes its hangar along.
    subscriptions += core::GameSession::Current()->OnSpaceCenterInitialized.Subscribe([&center] {
        if (center.IsOpen()) {
            center.ChangeSelectedHangar(core::HangarSession::Current()->Info().HangarId());
        }
    });
}

void CollectionCenterUI::OnCreate()
{
    detail = PersistentUI::Current()->Find<SuperWorkerDetailUI>();
    // The stage stands in a scene of its own, which OnDestroy has to destroy explicitly.
    stage = engine::World::Current().AddScene("Leaders", false).Add<LeaderStage>();

    beside->OnClick.Always([this] { cards->DeselectAll(); });
    active->OnInfo.Always([this](const SuperWorkerView& leader) { OpenDetail(leader); });
    cards->Selected().OnInfo.Always([this](const SuperWorkerView& leader) { OpenDetail(leader); });
    // OpenDetail has merely hidden this page, so it needs to be made visible again.
    detail->OnClose.Always([this](Closeable&) {
        SetVisibility(true);
        HandleHangarChanged(); // the leader's page may have shown where he works
    });

    auto& leaders = core::Get<production::SuperWorkerManager>();
    subscriptions += core::Get<CollectionCenter>().OnHangarChanged.Subscribe(
        [this](core::HangarId) { HandleHangarChanged(); });
    // While it is closed, the hangar that it showed last may go with its season.
    const auto update = [this](const auto&...) {
        if (IsOpen()) {
            active->UpdateCurrent();
        }
    };
    subscriptions += leaders.OnSuperWorkerUpgraded.Subscribe(update);
    subscriptions += economy::Player::Current().inventory.OnSuperWorkersObtained.Subscribe(update);
    // An assignment can put another figure on the stage, so this goes through ShowActive, while
    // the events above touch the panel alone.
    subscriptions += leaders.OnSuperWorkerChanged.Subscribe([this](const auto&...) {
        if (IsOpen()) {
            ShowActive();
        }
    });
}

void CollectionCenterUI::OnDestroy()
{
    if (stage) {
        stage->Owner().Destroy();
    }
    BaseFullscreenUI::OnDestroy();
}

void CollectionCenterUI::Appear()
{
    BaseFullscreenUI::Appear();
    // The callback holds a reference to the stage's object and tests it before use, so it can cope
    // with a scene that is already gone. The entry lasts until OnClosed ends it.
    onScreen =
        Worlds::Enter(Backdrop::Page, &stage->Camera(), [scene = engine::Ref(stage->Owner())](bool visible) {
            if (scene) {
                scene->SetActive(visible);
            }
        });
    // A visit starts with no card selected, unless a selection lock is held.
    cards->DeselectAll();
    HandleHangarChanged();
}

void CollectionCenterUI::HandleHangarChanged()
{
    stage->ShowPlace(core::Get<CollectionCenter>().SelectedHangar());
    ShowActive();
    cards->UpdateSelected();
}

void CollectionCenterUI::ShowActive()
{
    active->UpdateCurrent();
    // An open detail page has been handed the same stage, so the figure there is left alone.
    if (!detail->IsOpen()) {
        stage->ShowLeader(active->Leader(), active->Figure());
    }
}

void CollectionCenterUI::OpenDetail(const SuperWorkerView& leader)
{
    SetVisibility(false);
    detail->Open(leader, *stage);
}

void CollectionCenterUI::OnClosed()
{
    BaseFullscreenUI::OnClosed();
    onScreen.End();
    stage->Owner().SetActive(false);
    auto& center = core::Get<CollectionCenter>();
    // The page can also be closed from its own side, and then the center still counts as open and
    // has to be told.
    if (center.IsOpen()) {
        center.Close();
    }
    const core::HangarSession* hangar = core::HangarSession::Current();
    // Looking through hangars doesn't load them: a player who comes from the first and looks at
    // the second and the third causes one change, to the third. Without a hangar session, or back
    // where he began, there is none.
    if (hangar && hangar->Info().HangarId() != center.SelectedHangar()) {
        core::GameSession::Current()->ChangeGameContext(center.SelectedHangar());
    }
}

} // namespace ui
