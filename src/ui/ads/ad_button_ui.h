#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string>

namespace ui {

/// Makes a button offer a reward for an ad: it shows whether one can be watched now, and can be pressed only
/// then. Showing the ad is its owner's matter.
class AdButtonUI : public engine::Component {
public:
    static void Describe(auto& self, auto& fields) { fields("autoUpdate", self.autoUpdate); }
    /// "AdIcon" and "AdText", and "AdHighlight" where the template has one.
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override { RemoveListeners(); }

    engine::ui::Button& Button() const { return *Owner().Get<engine::ui::Button>(); }
    engine::ui::Text& Text() const { return *text; }
    void SetAutoUpdate(bool to);

    static bool IsAvailable();
    /// What it says while an ad can be watched, and to players without ads.
    void Setup(std::string readyText, std::string itsFreeText = {})
    {
        initialText = std::move(readyText);
        freeText = std::move(itsFreeText);
    }
    /// Without effect on a button that needs no ad.
    void EvaluateState();

    void SetAvailableState();
    /// Asks for an ad as well.
    void SetUnavailableState();
    /// For players without ads: final for as long as the button is shown.
    void SetFreeState();

private:
    struct Look {
        const char* style;
        bool showsIcon;
        bool canPress;
    };
    void Show(const Look& look);
    void Highlight(bool active);
    void AddListeners();
    void RemoveListeners() { subscriptions.Clear(); }

    engine::Ref<engine::ui::Picture> adIcon;
    engine::Ref<engine::ui::Text> text;
    engine::Ref<engine::Object> highlight;
    std::string initialText;
    std::string freeText;
    bool autoUpdate = false;
    bool isFree = false;
};

} // namespace ui
