#pragma once

#include "engine/ui/text.h"
#include "ui/command_table/full_page.h"

namespace engine {
class Animator;
}

namespace ui {

/// The pig itself, in a scene of its own between header and command bar. It can be tickled, and bursts when
/// its savings are bought.
class PiggyBankUI : public BaseFullscreenUI {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void Open() override;
    /// To the shop, for who has come from there.
    bool GoBack() override;
    void OnClosed() override;
    void OnDestroy() override;

private:
    void BuildScene();
    void LeaveScene();
    void Tickle();
    engine::Routine Burst();
    void ShowLevel();

    engine::Ref<engine::ui::Text> level;
    engine::Ref<engine::ui::Text> limit;
    engine::Ref<engine::Object> scene;
    engine::Ref<engine::Animator> pig;
    BackdropEntry view;
    double lastTickle = 0;
    bool cameFromShop = false;
};

/// What the next levels of the piggy bank bring.
class PiggyBankLevelsUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);
    void Show();

private:
    engine::Ref<engine::Object> levels;
    engine::Ref<engine::Object> more;
};

/// "Level 3: saves 20% more".
std::string PiggyBankLevel(int level);

} // namespace ui
