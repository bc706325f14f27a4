#pragma once

#include "engine/base/lock.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"
#include "ui/worlds/worlds.h"

#include <string>

namespace engine::ui {
class Rect;
}

namespace ui {

/// A page over the whole screen, between the header's counters and the command bar. The world behind it isn't
/// drawn meanwhile. Its template is a <Page/>; what it describes is set there:
///
///     <Page Title.term="Main/label_research">
///       <ResearchUI tab="Research"/>
class BaseFullscreenUI : public CloseableUI, public HudScreen {
public:
    static BaseFullscreenUI* CurrentOpenUI();

    /// The command bar's tab that leads here and back; none for pages that are opened from elsewhere.
    std::string tab;
    /// Shows the skill points' counter in the header.
    bool skill = false;
    /// Has a foot of its own, in place of the command bar.
    bool foot = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("tab", self.tab);
        fields("skill", self.skill);
        fields("foot", self.foot);
    }

    void Connect(PersistentUI& hud) override;

    /// It opens at its top.
    virtual void Open();
    void Close() override { SilentClose(); }
    void OnClosed() override;
    /// Brings an element to the upper edge of the view that scrolls it, as far as that goes, or so far below.
    static void ScrollTo(const engine::ui::Rect& element, float below = 0);
    /// Hides the page without closing it.
    void SetVisibility(bool visible);

protected:
    void Appear() override;

private:
    BackdropEntry backdrop;
    engine::Lock skillCounter;
    engine::Lock footer;
};

} // namespace ui
