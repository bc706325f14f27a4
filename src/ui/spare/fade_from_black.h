#pragma once

#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/rect.h"

namespace ui {

/// A cover that clears up by itself, as soon as it is there.
class FadeFromBlack : public engine::Component {
public:
    float seconds = 1;

    void OnStart() override
    {
        Start([this]() -> engine::Routine {
            co_await engine::During{seconds, [this](float share) { Owner().rect->SetAlpha(1 - share); }};
            Owner().SetActive(false);
        });
    }
};

} // namespace ui
