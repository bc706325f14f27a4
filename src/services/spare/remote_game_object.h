#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "services/remote_config/remote_config_object.h"

#include <map>
#include <string>

namespace engine {
class Object;
}

namespace services {

/// A screen that comes in variants, of which a remote number chooses one. It lives below this
/// component's object, switched off when it is new, and is never swapped before the player's eyes.
class RemoteGameObject final : public engine::Component {
public:
    /// Templates by variant; variant 0 stands in for numbers without one. Throws std::invalid_argument when
    /// it is missing.
    void Setup(std::map<int, std::string> templates, const RemoteConfigObject<int>& variant,
               engine::Event<>& onFetchApplied);

    engine::Object& Instance() const { return *instance; }
    engine::Event<> OnInstanceChange;

private:
    engine::Routine ReplaceOnceHidden();
    void ReplaceInstance();

    std::map<int, std::string> variants;
    const RemoteConfigObject<int>* chosen = nullptr;
    int current = 0;
    engine::Object* instance = nullptr;
    engine::RoutineHandle replacing;
};

} // namespace services
