#include "screens/friends/face_ui.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "ui/looks/item_picture.h"

#include <array>
#include <numeric>

namespace ui {

REGISTER_COMPONENT(FaceUI);

void FaceUI::Show(const services::Person& person)
{
    constexpr std::array colours{"blueFace", "purpleFace", "tealFace", "orangeFace", "greenFace", "redFace"};
    // The same in every run and on every device.
    const unsigned sum = std::accumulate(person.id.begin(), person.id.end(), 0u, [](unsigned all, char c) {
        return all * 31 + static_cast<unsigned char>(c);
    });
    engine::ui::ApplyStyle(Owner(), person.isMe ? "yellowFace" : colours.at(sum % colours.size()));
    ShowPortrait(person.progress.portraitId);
}

void FaceUI::ShowNobody()
{
    engine::ui::ApplyStyle(Owner(), "violetFace");
    picture->SetSource("plus");
    picture->inset = 48;
    picture->Refresh();
}

void FaceUI::ShowPortrait(std::string_view portraitId)
{
    picture->SetSource(ItemPicture(portraitId));
    picture->inset = 0;
    picture->Refresh();
}

} // namespace ui
