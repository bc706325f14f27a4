#include "engine/ui/picture.h"

#include "engine/data/file.h"

#include <algorithm>
#include <array>
#include <unordered_map>
#include <utility>

namespace engine::ui {

namespace {

/// Pixels of a picture, from the head of its file. Pictures are made at twice the size at which they are
/// shown.
glm::vec2 PictureSize(const std::string& name)
{
    static std::unordered_map<std::string, glm::vec2> known;
    const auto [entry, isNew] = known.try_emplace(name, 0.0f);
    if (isNew) {
        const auto bytes = ReadAsset("pictures/" + name + ".png");
        if (bytes && bytes->size() > 24) {
            const auto number = [&](std::size_t at) {
                unsigned value = 0;
                for (std::size_t i = at; i < at + 4; ++i) {
                    value = value << 8 | static_cast<unsigned char>((*bytes)[i]);
                }
                return static_cast<float>(value);
            };
            entry->second = {number(16), number(20)};
        }
    }
    return entry->second;
}

} // namespace

bool ParseText(std::string_view text, Fill::Way& value)
{
    constexpr std::array<std::string_view, 4> names{"all", "left", "bottom", "turn"};
    const auto found = std::ranges::find(names, text);
    value = static_cast<Fill::Way>(found - names.begin());
    return found != names.end();
}

void Picture::SetSource(std::string name)
{
    if (source != name) {
        source = std::move(name);
        Area().MarkResized();
    }
}

void Picture::SetOverride(std::string name)
{
    if (overriding != name) {
        overriding = std::move(name);
        Area().MarkResized();
    }
}

void Picture::SetAmount(float share)
{
    fill.amount = std::clamp(share, 0.0f, 1.0f);
    MarkChanged();
}

void Picture::SetTint(const Colour& to)
{
    if (tint != to) {
        tint = to;
        MarkChanged();
    }
}

float Picture::ContentWidth() const
{
    return PictureSize(Shown()).x / 2;
}

float Picture::ContentHeight(float forWidth) const
{
    const glm::vec2 own = PictureSize(Shown());
    return own.x > 0 ? own.y * forWidth / own.x : 0;
}

void Picture::Draw(Painter& painter) const
{
    if (Shown().empty()) {
        return;
    }
    const Painter::PictureInfo& picture = painter.FindPicture(Shown());
    const glm::vec2 area = Area().SettledSize();
    const glm::vec2 own(picture.width, picture.height);
    if (own.x == 0) {
        return;
    }
    if (stretch > 0) {
        const glm::vec2 margin = glm::min(glm::vec2(stretch), area / 2.0f);
        const std::array<glm::vec2, 4> on{glm::vec2(0), margin, area - margin, area};
        const std::array<glm::vec2, 4> in{glm::vec2(0), stretch / own, 1.0f - stretch / own, glm::vec2(1)};
        for (std::size_t y = 0; y < 3; ++y) {
            for (std::size_t x = 0; x < 3; ++x) {
                const glm::vec2 corner{on[x].x, on[y].y};
                const glm::vec2 size = glm::vec2(on[x + 1].x, on[y + 1].y) - corner;
                painter.Picture(picture, corner, size, tint,
                                {{in[x].x, 1 - in[y + 1].y}, {in[x + 1].x, 1 - in[y].y}});
            }
        }
        return;
    }
    if (cover) {
        const glm::vec2 seen = area / (own * std::max(area.x / own.x, area.y / own.y));
        painter.Picture(picture, {0, 0}, area, tint, {0.5f - seen / 2.0f, 0.5f + seen / 2.0f}, radius, fill);
    } else {
        const glm::vec2 size = own * std::min((area.x - 2 * inset) / own.x, (area.y - 2 * inset) / own.y);
        painter.Picture(picture, (area - size) / 2.0f, size, tint, {{0, 0}, {1, 1}}, radius, fill);
    }
}

} // namespace engine::ui
