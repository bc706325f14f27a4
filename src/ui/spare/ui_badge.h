#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string>

namespace ui {

/// A small plate with words, in any colour.
class UIBadge : public engine::Component {
public:
    void SetColor(const engine::Colour& colour) { badge->SetTint(colour); }
    void SetText(const std::string& words) { badgeText->SetText(words); }

    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("Badge", badge);
        parts.Bind("BadgeText", badgeText);
    }

private:
    engine::Ref<engine::ui::Picture> badge;
    engine::Ref<engine::ui::Text> badgeText;
};

} // namespace ui
