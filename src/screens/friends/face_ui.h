#pragma once

#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "services/people/people.h"

#include <string_view>

namespace ui {

/// A player's portrait on a disc in a colour of his own, so that two with the same one aren't mixed up.
class FaceUI : public engine::Component {
public:
    void Show(const services::Person& person);
    /// Somebody may still come.
    void ShowNobody();
    void ShowPortrait(std::string_view portraitId);

    void Bind(engine::ui::Parts& parts) { parts.Bind("Portrait", picture); }

private:
    engine::Ref<engine::ui::Picture> picture;
};

} // namespace ui
