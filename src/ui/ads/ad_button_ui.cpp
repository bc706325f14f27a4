#include "ui/ads/ad_button_ui.h"

#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/net/connection_verifier.h"
#include "services/ads/ad_manager.h"

namespace ui {

using foundation::ConnectionVerifier;
using services::AdManager;
using services::AdType;

REGISTER_COMPONENT(AdButtonUI);

namespace {

AdManager& Ads()
{
    return core::Get<services::AdManager>();
}

bool IsOnline()
{
    const ConnectionVerifier* verifier = core::Find<foundation::ConnectionVerifier>();
    return !verifier || verifier->HasConnection();
}

} // namespace

void AdButtonUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("AdIcon", adIcon);
    parts.Bind("AdText", text);
    highlight = parts.Find<engine::Object>("AdHighlight");
}

void AdButtonUI::OnEnable()
{
    isFree = economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds);
    if (isFree) {
        autoUpdate = false;
        SetFreeState();
        // What stands behind the button tells of ads.
        const engine::Object* parent = Owner().Parent();
        if (const std::size_t next = Owner().SiblingIndex() + 1; parent && next < parent->Children().size()) {
            parent->Children()[next]->SetActive(false);
        }
    } else if (autoUpdate) {
        AddListeners();
        EvaluateState();
    }
}

void AdButtonUI::SetAutoUpdate(bool to)
{
    autoUpdate = to;
    if (to) {
        AddListeners();
        EvaluateState();
    } else {
        RemoveListeners();
    }
}

void AdButtonUI::AddListeners()
{
    RemoveListeners();
    subscriptions += Ads().OnAvailabilityChanged.Subscribe([this](bool) { EvaluateState(); });
    if (ConnectionVerifier* verifier = core::Find<foundation::ConnectionVerifier>()) {
        subscriptions += verifier->OnConnectionStatusChanged.Subscribe([this](bool) { EvaluateState(); });
    }
}

bool AdButtonUI::IsAvailable()
{
    return Ads().IsReady(AdType::Rewarded) && IsOnline();
}

void AdButtonUI::EvaluateState()
{
    if (isFree) {
        return;
    }
    if (IsAvailable()) {
        SetAvailableState();
    } else {
        SetUnavailableState();
    }
}

void AdButtonUI::SetAvailableState()
{
    Highlight(true);
    text->SetText(initialText);
    Show({"blue", true, true});
}

void AdButtonUI::SetUnavailableState()
{
    Ads().LoadAd(AdType::Rewarded);
    text->SetText(IsOnline() ? ConnectionVerifier::LoadingText().Value()
                             : ConnectionVerifier::NoInternetText().Value());
    Show({"grey", true, false});
}

void AdButtonUI::SetFreeState()
{
    Highlight(true);
    text->SetText(freeText.empty() ? foundation::Translate("Main/generic_get_reward") : freeText);
    Show({"green", false, true});
}

void AdButtonUI::Highlight(bool active)
{
    if (highlight) {
        highlight->SetActive(active);
    }
}

void AdButtonUI::Show(const Look& look)
{
    engine::ui::ApplyStyle(Owner(), look.style);
    adIcon->Owner().SetActive(look.showsIcon);
    Button().SetInteractable(look.canPress);
}

} // namespace ui
