#include "services/spare/remote_game_object.h"

#include "engine/scene/object.h"
#include "engine/ui/templates.h"

#include <stdexcept>

namespace services {

void RemoteGameObject::Setup(std::map<int, std::string> templates, const RemoteConfigObject<int>& variant,
                             engine::Event<>& onFetchApplied)
{
    if (!templates.contains(0)) {
        throw std::invalid_argument("variant 0 of " + Owner().Name() + " is missing");
    }
    variants = std::move(templates);
    chosen = &variant;
    ReplaceInstance();
    subscriptions += onFetchApplied.Subscribe([this] {
        if (!replacing.IsRunning()) {
            replacing = Start(ReplaceOnceHidden());
        }
    });
}

engine::Routine RemoteGameObject::ReplaceOnceHidden()
{
    while (instance->IsActive()) {
        co_await engine::NextFrame;
    }
    ReplaceInstance();
}

void RemoteGameObject::ReplaceInstance()
{
    const int wanted = chosen->Value();
    if (instance && wanted == current) {
        return;
    }
    current = wanted;
    const auto found = variants.find(wanted);
    const std::string& path = found == variants.end() ? variants.at(0) : found->second;
    engine::Object* const previous = instance;
    instance = &engine::ui::Templates::Make(path, &Owner(), false);
    if (previous) {
        previous->Destroy();
    }
    OnInstanceChange.Raise();
}

} // namespace services
