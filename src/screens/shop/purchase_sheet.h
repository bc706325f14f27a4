#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "shop/local_store.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

/// Stands in for the sheet that a phone's store slides in: says that no money is taken, and asks.
class PurchaseSheetUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnClosed() override;
    ~PurchaseSheetUI() override;

private:
    void Ask(const shop::Product& product, shop::LocalStore::Answer itsAnswer);
    void Answer(bool buys);
    engine::Routine Arrive() override;
    engine::Routine Leave() override;

    shop::LocalStore* store = nullptr;
    shop::LocalStore::Answer answer;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> product;
    engine::Ref<engine::ui::Text> price;
    engine::Ref<engine::ui::Button> buy;
};

} // namespace ui
