#include "ui/feedback/ui_fake_particles.h"

#include "engine/animation/easing.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "foundation/random/random_provider.h"

#include <algorithm>

namespace ui {

using engine::ui::ScreenSize;

namespace {

constexpr double CreationTimeSpan = 0.5;
constexpr double FlightTime = 0.5;
constexpr double ShineTime = 0.25;
constexpr float IconSize = 72;
constexpr float Scatter = 60;
constexpr float ScaleVariance = 0.2f;
constexpr float SafeBorder = 200;
// Closer together, the single sounds become a buzz.
constexpr double TimeBetweenSounds = 0.05;

// In and out, but always on its way.
float Path(float share)
{
    return 0.25f * share + 0.75f * engine::ease::InOutSine(share);
}

float Random(float low, float high)
{
    return foundation::RandomProvider::Instance().Range(low, high);
}

std::optional<glm::vec2> ToScreen(const economy::SourcePosition& origin)
{
    const engine::Camera* camera = engine::Camera::Main();
    if (!origin || !camera) {
        return {};
    }
    const engine::Camera::PicturePoint seen = camera->ToPicture(*origin);
    return seen.IsBehind() ? std::nullopt
                           : std::optional(engine::ui::FromPicture(glm::clamp(seen.at, 0.0f, 1.0f)));
}

} // namespace

void UIFakeParticles::SetDestination(engine::ui::Rect& to, std::string ofPicture)
{
    destination = &to;
    ownPicture = std::move(ofPicture);
}

int UIFakeParticles::CreateAndPlay(int amount, const economy::SourcePosition& origin)
{
    amount = std::min(amount, MaximumParticles);
    if (amount <= 0 || !IsRunning() || !destination) {
        return 0;
    }
    const auto* icon = destination->Owner().Get<engine::ui::Picture>();
    picture = ownPicture.empty() && icon ? icon->Shown() : ownPicture;
    target = destination->CanvasBounds().Centre();
    const std::optional<glm::vec2> centre = ToScreen(origin);
    for (int i = 0; i < amount; ++i) {
        const glm::vec2 from = centre
                                   ? *centre + glm::vec2(Random(-Scatter, Scatter), Random(-Scatter, Scatter))
                                   : glm::vec2(Random(SafeBorder, ScreenSize.x - SafeBorder),
                                               Random(SafeBorder, ScreenSize.y - SafeBorder));
        flying.push_back({from, engine::Now() + i * CreationTimeSpan / amount,
                          Random(1 - ScaleVariance, 1 + ScaleVariance)});
    }
    if (!arriving) {
        arriving = Start(Fly());
    }
    return amount;
}

engine::Routine UIFakeParticles::Fly()
{
    while (!flying.empty()) {
        // All take equally long: the first to start is the first to arrive, whichever swarm it belongs to.
        const double arrival = std::ranges::min_element(flying, {}, &Particle::start)->start + FlightTime;
        if (arrival > engine::Now()) { // several may arrive in one frame
            co_await engine::Seconds{arrival - engine::Now()};
        }
        Arrive();
    }
}

void UIFakeParticles::Arrive()
{
    flying.erase(std::ranges::min_element(flying, {}, &Particle::start));
    lastArrival = engine::Now();
    if (lastArrival - lastSound >= TimeBetweenSounds) {
        lastSound = lastArrival;
        PlaySound(arrivalSound);
    }
    OnParticleReachedDestination();
}

void UIFakeParticles::StopParticles()
{
    arriving.Stop();
    flying.clear();
    lastArrival = -1;
    MarkChanged();
    OnParticleStop();
}

void UIFakeParticles::OnDisable()
{
    Part::OnDisable();
    StopParticles();
}

void UIFakeParticles::OnPresent()
{
    if (lastArrival >= 0 && engine::Now() > lastArrival + ShineTime) {
        lastArrival = -1;
        MarkChanged();
    }
    if (!flying.empty() || lastArrival >= 0) {
        MarkChanged();
    }
}

void UIFakeParticles::Draw(engine::ui::Painter& painter) const
{
    const double now = engine::Now();
    // On tall screens the canvas reaches below the point that all places are counted from.
    const glm::vec2 corner = Area().ToCanvas().move;
    const auto draw = [&](const std::string& source, glm::vec2 centre, float size, float alpha) {
        const auto& found = painter.FindPicture(source);
        if (found.width > 0) {
            const glm::vec2 area =
                glm::vec2(found.width, found.height) * (size / static_cast<float>(found.width));
            painter.Picture(found, centre - corner - area / 2.0f, area, {1, 1, 1, alpha});
        }
    };
    if (lastArrival >= 0) {
        const auto share = static_cast<float>((now - lastArrival) / ShineTime);
        draw("particles/glow", target, 180, 0.35f * std::clamp(1 - share, 0.0f, 1.0f));
    }
    for (const Particle& particle : flying) {
        const auto share = static_cast<float>((now - particle.start) / FlightTime);
        if (share >= 0) {
            const float way = Path(std::min(share, 1.0f));
            const float grown = std::min(share * 6, 1.0f);
            // Each on a bow of its own, and few towards the edge of the screen.
            const glm::vec2 across = glm::vec2(particle.from.y - target.y, target.x - particle.from.x);
            const float inwards = across.x * (ScreenSize.x - particle.from.x - target.x) < 0 ? -1.0f : 1.0f;
            const float bow = inwards * (particle.scale - 0.9f) * way * (1 - way) * 4;
            draw(picture, glm::mix(particle.from, target, way) + across * bow,
                 IconSize * particle.scale * grown, 1);
        }
    }
}

economy::SourcePosition PositionOf(const engine::ui::Rect& element)
{
    if (const engine::Camera* camera = engine::Camera::Main()) {
        return camera->ToWorld(engine::ui::ToPicture(element.CanvasBounds().Centre()), 2 * camera->nearest);
    }
    return {};
}

} // namespace ui
