#pragma once

#include "devtools/options/option.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"
#include "ui/widgets/toggle_group.h"

namespace devtools {

/// All options with a finger, and what the log says.
class DeveloperPanel : public ui::OverlayedCloseableUI {
public:
    static void Show();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    void AddGroup(const OptionGroup& group);
    void AddValue(const Option& option, engine::Object& list);
    void Try(const Option& option, const std::string& value);
    void ShowPage(int page);

    engine::Ref<engine::Object> list;
    engine::Ref<engine::Object> options;
    engine::Ref<engine::ui::ScrollView> console;
    engine::Ref<engine::ui::Text> lines;
    engine::Ref<engine::ui::Text> answer;
    engine::Ref<engine::ui::Button> closeButton;
    engine::Ref<ui::ToggleGroup> pages;
    /// The numbers on the panel may have changed.
    engine::Event<> refresh;
};

} // namespace devtools
