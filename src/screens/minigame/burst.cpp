#include "screens/minigame/burst.h"

#include "engine/animation/easing.h"
#include "engine/ui/picture.h"
#include "foundation/random/random_provider.h"

#include <cmath>
#include <numbers>
#include <vector>

namespace ui {

using engine::ui::Rect;

namespace {

constexpr float Fall = 120;

struct Piece {
    engine::Ref<Rect> rect;
    glm::vec2 start;
    glm::vec2 way;
    float turn;
};

engine::Routine Fly(std::vector<Piece> pieces, double seconds)
{
    co_await engine::During{seconds, [&](float share) {
                                for (const Piece& piece : pieces) {
                                    if (!piece.rect) {
                                        continue;
                                    }
                                    const glm::vec2 at = piece.start +
                                                         piece.way * engine::ease::OutCubic(share) -
                                                         glm::vec2(0, Fall * share * share);
                                    piece.rect->SetCanvasPosition(at);
                                    piece.rect->SetAngle(piece.turn * share);
                                    piece.rect->SetScale(1 - share * share);
                                }
                            }};
    for (const Piece& piece : pieces) {
        if (piece.rect) {
            piece.rect->Owner().Destroy();
        }
    }
}

} // namespace

void Throw(engine::Component& host, glm::vec2 from, const Burst& burst)
{
    auto& random = foundation::RandomProvider::Instance();
    std::vector<Piece> pieces;
    const float first = random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    for (int i = 0; i < burst.count; ++i) {
        const float angle = first + 2 * std::numbers::pi_v<float> *
                                        (static_cast<float>(i) + random.Value() / 2) /
                                        static_cast<float>(burst.count);
        Rect& rect = Rect::Create("Spark", &host.Owner());
        rect.SetSize(glm::vec2(burst.size * random.Range(0.6f, 1.0f)));
        auto& picture = rect.Owner().Add<engine::ui::Picture>();
        picture.SetSource(burst.picture);
        picture.SetTint(burst.tint);
        const glm::vec2 direction(std::cos(angle), std::sin(angle));
        const glm::vec2 start = from + burst.start * direction;
        rect.SetCanvasPosition(start);
        pieces.push_back({rect, start, direction * burst.distance * random.Range(0.7f, 1.0f),
                          random.Range(-240.0f, 240.0f)});
    }
    host.Start(Fly(std::move(pieces), burst.seconds));
}

} // namespace ui
