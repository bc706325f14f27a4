#include "ui/effects/puppet.h"

#include "engine/app/application.h"
#include "engine/scene/now.h"
#include "engine/ui/overlay.h"
#include "engine/ui/registry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ui {

REGISTER_COMPONENT(Puppet);

namespace {

/// To and fro between -1 and 1, once in `length` seconds.
float Swing(double time, double length)
{
    return static_cast<float>(std::sin(std::fmod(time / length, 1) * 2 * std::numbers::pi));
}

/// From 0 to 1 and back while the time goes from 0 to `length`.
float Bump(double time, double length)
{
    return time > 0 && time < length ? 0.5f - 0.5f * Swing(time + length / 4, length) : 0;
}

} // namespace

void Puppet::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Figure", figure);
    parts.Bind("Body", body);
    parts.Bind("Head", head);
    parts.Bind("Eyes", eyes);
    leftEar = parts.Find<engine::ui::Picture>("LeftEar");
    rightEar = parts.Find<engine::ui::Picture>("RightEar");
    waving = parts.Find<engine::Object>("Waving");
    pointing = parts.Find<engine::Object>("Pointing");
}

void Puppet::Show(const std::string& mood)
{
    const std::string begin = source + "_" + mood + "_";
    body->SetSource(begin + "body");
    head->SetSource(begin + "head");
    eyes->SetSource(begin + "eyes");
    if (leftEar) {
        leftEar->SetSource(begin + "left_ear");
        rightEar->SetSource(begin + "right_ear");
        waving->SetActive(mood == "happy");
        pointing->SetActive(mood == "pointing");
    }
    shut = mood == "happy" ? 0.6f : 0.1f; // he laughs with closed eyes
    if (engine::Application::Exists() && engine::Application::Current().Interface()) {
        // All of him in one frame: nobody shall see a body that waits for its head.
        for (const engine::ui::Picture* part : Owner().FindAll<engine::ui::Picture>()) {
            if (part->Owner().IsActiveSelf()) {
                engine::Application::Current().Interface()->Prepare(part->Shown());
            }
        }
    }
    blinkAt = engine::RealNow() + 1.5;
    Nod();
}

void Puppet::Nod()
{
    noddedAt = engine::RealNow();
}

void Puppet::Greet()
{
    cameAt = engine::RealNow();
}

float Puppet::Nodding(double time) const
{
    return Bump(time - noddedAt - 0.25, 0.45) + 0.6f * Bump(time - noddedAt - 0.65, 0.45);
}

float Puppet::HeadAngle(double time) const
{
    const double here = time - cameAt;
    return 1.5f * Swing(time, 5.2) + 0.4f * Swing(time, 3.1) - 2.5f * Bump(here - 0.3, 1.9);
}

void Puppet::OnPresent()
{
    const double now = engine::RealNow();
    const float breath = 0.5f + 0.5f * Swing(now, 3.6);
    figure->SetScale({1 - 0.003f * breath, 1 + 0.012f * breath});

    const float angle = HeadAngle(now);
    const float nod = Nodding(now);
    const float size = head->Area().SettledSize().y;
    head->Area().SetAngle(angle);
    head->Area().SetLift(-0.025f * size * nod);
    if (leftEar) {
        const float late = 3 * (HeadAngle(now - 0.25) - angle);
        const float up = 5 * Nodding(now - 0.1);
        leftEar->Area().SetAngle(late - up);
        rightEar->Area().SetAngle(late + up);
    }

    if (now > blinkAt + 0.2) {
        // Every 3 to 5 seconds
        blinkAt = now + 3 + 2 * std::fmod(now * 7.31, 1);
    }
    const double lid = now - blinkAt;
    const auto closed = static_cast<float>(std::clamp(std::min(lid / 0.06, 1.9 - lid / 0.1), 0.0, 1.0));
    eyes->Area().SetScale({1, 1 - (1 - shut) * closed});
    eyes->Area().SetLift(-0.01f * size * nod);

    // Twice to and fro
    constexpr double length = 1.7;
    const double here = now - cameAt - 0.4;
    const float strength = 1 - std::pow(1 - Bump(here, length), 4.0f);
    const float wave = strength * Swing(here, length / 2);
    if (leftEar) {
        waving->rect->SetAngle(-13 * wave);
        pointing->rect->SetAngle(5 * wave);
    }
}

} // namespace ui
