#include "screens/roulette/wheel_ui.h"

#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/number/mathp.h"
#include "foundation/random/random_provider.h"
#include "ui/audio/sound_effects_manager.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace ui {

REGISTER_COMPONENT(WheelUI);

namespace {

constexpr float PegReach = 9;  // degrees before it in which a peg takes the pointer along
constexpr float MostBend = 24; // degrees
constexpr float Stiffness = 900;
constexpr float Damping = 16;

constexpr float TrailPerSpeed = 0.012f; // seconds by which what stays behind is late
constexpr float LongestTrail = 7;
constexpr float TrailAlpha = 0.22f;
constexpr float SlowestTrail = 40;

// How far from the edges of its slice it comes to rest
constexpr float EdgeShare = 0.1f;

constexpr double BlinkSeconds = 0.2;
constexpr engine::Colour Blink = engine::Colour::Hex(0xE2F6FF);
constexpr double CloseSeconds = 0.5;

} // namespace

void WheelUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Disc", disc);
    parts.Bind("Rim", rim);
    parts.Bind("Pointer", pointer);
}

void WheelUI::Fill(const Slices& from)
{
    for (const SliceParts& old : slices) {
        old.whole->Destroy();
        old.whole->SetActive(false);
    }
    slices.clear();
    lit = -1;
    const float span = 360 / static_cast<float>(from.size());
    for (const boosts::BoostRoulette::Slice& slice : from) {
        engine::Object& made = engine::ui::Templates::Make("ui/roulette/slice", &disc->Owner());
        SliceParts& parts = slices.emplace_back();
        parts.whole = made;
        parts.face = made.Child("Face")->Get<engine::ui::Box>();
        parts.light = made.Child("Light");
        parts.glow = made.Child("Light/Glow")->Get<engine::ui::Box>();
        parts.end = made.Child("Light/End")->rect;
        parts.content = made.Child("Content")->rect;
        parts.prize = made.Child("Content/WheelPrize")->rect;
        parts.trail = {made.Child("Trail1")->rect, made.Child("Trail2")->rect};
        parts.face->look.face = {slice.record.backgroundColor, {0, 0, 0, 0}};
        for (PrizeUI* prize : made.FindAll<PrizeUI>()) {
            prize->Show(slice.prize);
        }
        Place(parts, span * static_cast<float>(slices.size() - 1), span);
    }
    ShowTurn(TurnNow(), 0);
}

void WheelUI::Place(SliceParts& slice, float start, float span) const
{
    slice.start = start;
    slice.span = span;
    slice.whole->rect->SetAngle(-start);
    for (const auto& box : {slice.face, slice.glow}) {
        box->look.sweep = span / 360;
        box->Refresh();
    }
    slice.end->SetAngle(-span);
    slice.content->SetAngle(-span / 2);
}

void WheelUI::Begin(Phase next)
{
    turnedBefore = TurnNow();
    phase = next;
    phaseStart = engine::Now();
}

float WheelUI::TurnNow() const
{
    const double seconds = engine::Now() - phaseStart;
    switch (phase) {
    case Phase::Rest:
        break;
    case Phase::Free:
        return turnedBefore + static_cast<float>(seconds * WheelStop::FreeSpeed);
    case Phase::Braked:
        return stop->At(seconds);
    }
    return turnedBefore;
}

engine::Routine WheelUI::Turn(int target)
{
    turnedBefore = std::fmod(turnedBefore, 360.0f);
    shown = turnedBefore;
    PlaySound(Sound::Woosh);
    drawn = target;
    Begin(Phase::Free);
    co_await braked;
    co_await engine::Seconds{WheelStop::Seconds()};
    Begin(Phase::Rest);
    ShowTurn(turnedBefore, 0);
    PlaySound(Sound::RouletteFinalTic);
}

void WheelUI::Stop()
{
    const float within = foundation::RandomProvider::Instance().Range(EdgeShare, 1 - EdgeShare);
    stop.emplace(TurnNow(), static_cast<int>(slices.size()), drawn, within);
    Begin(Phase::Braked);
    braked.Raise();
}

engine::Routine WheelUI::Award(int index)
{
    Light(index);
    slices[index].content->SetAlpha(0);
    const auto paint = [face = slices[index].face](const auto& colours) {
        face->look.face = colours;
        face->Refresh();
    };
    const auto own = slices[index].face->look.face;
    for (int i = 0; i < 3; ++i) {
        paint(engine::ui::Gradient{Blink, {0, 0, 0, 0}});
        co_await engine::Seconds{BlinkSeconds};
        paint(own);
        co_await engine::Seconds{BlinkSeconds};
    }
    slices[index].whole->Destroy();
    slices[index].whole->SetActive(false);
    slices.erase(slices.begin() + index);
    lit = -1;
    const std::vector<SliceParts> before = slices;
    const float span = 360 / static_cast<float>(slices.size());
    co_await engine::During{CloseSeconds, [&](float share) {
                                const float eased = foundation::Mathfx::Hermite(0.0f, 1.0f, share);
                                for (std::size_t i = 0; i < slices.size(); ++i) {
                                    Place(slices[i],
                                          std::lerp(before[i].start, span * static_cast<float>(i), eased),
                                          std::lerp(before[i].span, span, eased));
                                }
                            }};
    Light(SliceAt(turnedBefore, static_cast<int>(slices.size())));
}

void WheelUI::OnDisable()
{
    Begin(Phase::Rest);
    bend = bendSpeed = 0;
    pointer->SetAngle(0);
}

void WheelUI::OnPresent()
{
    if (slices.empty()) {
        return;
    }
    const float turn = TurnNow();
    const double seconds = engine::Now() - std::exchange(shownAt, engine::Now());
    if (turn == shown && std::abs(bend) < 0.1f && std::abs(bendSpeed) < 1) {
        return;
    }
    const float speed = seconds > 0 ? (turn - shown) / static_cast<float>(seconds) : 0;
    BendPointer(turn, speed, seconds);
    if (phase != Phase::Rest) {
        ShowTurn(turn, speed);
    }
    shown = turn;
}

void WheelUI::ShowTurn(float turn, float speed)
{
    disc->SetAngle(-std::fmod(turn, 360.0f));
    const int under = SliceAt(turn, static_cast<int>(slices.size()));
    if (under != lit) {
        Light(under);
        if (phase != Phase::Rest) {
            PlaySound(Sound::RouletteTic);
            rim->SetSource(under % 2 == 0 ? "wheel_rim" : "wheel_rim_on");
        }
    }
    const float late = std::min(std::abs(speed) * TrailPerSpeed, LongestTrail);
    for (const SliceParts& slice : slices) {
        for (std::size_t i = 0; i < slice.trail.size(); ++i) {
            const auto step = static_cast<float>(i + 1);
            slice.trail[i]->Owner().SetActive(std::abs(speed) > SlowestTrail);
            slice.trail[i]->SetAlpha(TrailAlpha / step);
            slice.trail[i]->SetAngle(-slice.span / 2 + std::copysign(late * step, speed));
        }
    }
}

void WheelUI::Light(int index)
{
    lit = index;
    for (int i = 0; i < static_cast<int>(slices.size()); ++i) {
        slices[i].light->SetActive(i == index);
        if (i == index) {
            slices[i].whole->MoveToEnd(); // its bright edges lie over its neighbours
        }
    }
}

// A peg takes the pointer along and lets it snap back.
void WheelUI::BendPointer(float turn, float speed, double seconds)
{
    const float span = 360 / static_cast<float>(slices.size());
    const float toPeg = std::remainder(turn, span);
    const bool isTouched = phase != Phase::Rest && toPeg < 0 && toPeg > -PegReach;
    const float wanted = isTouched ? MostBend * (1 + toPeg / PegReach) : 0;
    constexpr double longestStep = 1 / 120.0;
    for (double left = std::min(seconds, 1.0); left > 0; left -= longestStep) {
        const auto step = static_cast<float>(std::min(left, longestStep));
        bendSpeed += ((wanted - bend) * Stiffness - bendSpeed * Damping) * step;
        bend += bendSpeed * step;
    }
    // Fast pegs don't let it swing back at all.
    const float blurred = std::min(std::abs(speed) / WheelStop::FreeSpeed, 1.0f) * MostBend * 0.5f;
    pointer->SetAngle(std::clamp(std::max(bend, blurred), -MostBend, MostBend));
}

} // namespace ui
