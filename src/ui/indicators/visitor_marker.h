#pragma once

#include "boosts/actors/actor_visits.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/indicators/actor_indicator_ui.h"
#include "ui/worlds/worlds.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace ui {

/// Announces a visitor: his sound as he comes, a marker while he is out of the picture, and what his tap
/// opens. Nobody comes while something lies over his world, or while Orrin leads. Keep it for as long as the
/// visits go on.
class VisitorMarker {
public:
    struct Look {
        Sound arrival;
        std::string portrait;
        /// He has been tapped.
        std::function<void(boosts::Actor&)> open;
        /// The marker has been tapped: brings him into the picture. Without it the hangar's camera goes
        /// there.
        std::function<void(boosts::Actor&)> show = nullptr;
        /// Sees him; the hangar's camera without it.
        engine::Camera* view = nullptr;
        /// Heard as he goes.
        std::optional<Sound> departure{};
    };
    VisitorMarker(boosts::ActorVisits& visits, Look look);
    /// For visits of several kinds, in several worlds.
    VisitorMarker(boosts::ActorVisits& visits, std::function<Look(boosts::Actor&)> lookOf,
                  std::vector<Backdrop> worlds);
    ~VisitorMarker() { Remove(); }

private:
    void Welcome(boosts::Actor& visitor);
    void Remove();

    std::function<Look(boosts::Actor&)> lookOf;
    Look look; // of the last visitor
    engine::Ref<ActorIndicatorUI> marker;
    engine::Subscriptions subscriptions;
};

} // namespace ui
