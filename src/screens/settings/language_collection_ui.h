#pragma once

#include "engine/scene/object.h"
#include "engine/ui/parts.h"
#include "ui/framework/closeable.h"

#include <string>

namespace ui {

/// Lets the player choose among the languages. The game starts again in the new one.
class LanguageCollectionUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Languages", list); }
    void OnCreate() override;

private:
    void Choose(const std::string& code);

    engine::Ref<engine::Object> list;
};

} // namespace ui
