/*
 * Keeps a text's layout in step with its markup and size, and the text in the RenderList while
 * enabled. Colour and rim can change without a new layout.
 */
#include "engine/render/world_text.h"

#include "engine/render/render_list.h"

#include <limits>

namespace engine {

WorldText::WorldText(const std::string& markup, float letterSize, const Colour& textColour)
    : colour(textColour), text(markup), size(letterSize)
{
    Layout();
}

void WorldText::SetText(const std::string& markup)
{
    if (markup != text) {
        text = markup;
        Layout();
    }
}

void WorldText::SetSize(float letterSize)
{
    size = letterSize;
    Layout();
}

void WorldText::Layout()
{
    paragraph = text::Paragraph(text, text::Weight::Black, size);
    // The width has no limit, so lines never wrap for lack of room.
    placed = paragraph.Place(size, std::numeric_limits<float>::max(), 1);
}

void WorldText::OnEnable()
{
    RenderList::Add(this);
}

void WorldText::OnDisable()
{
    RenderList::Remove(this);
}

} // namespace engine
