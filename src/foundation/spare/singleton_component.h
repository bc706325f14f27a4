#pragma once

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "foundation/spare/type_name.h"

#include <string>

namespace foundation {

/// A component of which there is one for the whole run. The first access finds it in the scenes or makes it.
template <class T>
class SingletonComponent : public engine::Component {
public:
    /// Nothing only while the game closes.
    static T* Instance()
    {
        if (!instance) {
            instance = FindExisting();
        }
        if (!instance && !engine::Application::IsQuitting()) {
            engine::Object& persistent = engine::World::Current().Persistent();
            instance = engine::Object::Create(std::string(TypeName<T>()), &persistent).template Add<T>();
        }
        if (instance && !instance->initialized) {
            instance->initialized = true;
            instance->Initialize();
        }
        return instance.Get();
    }

    /// A derived class that overrides it calls this first.
    void OnCreate() override
    {
        Owner().SetParent(&engine::World::Current().Persistent(), true);
        if (instance && instance.Get() != this) {
            Owner().Destroy();
        }
    }

protected:
    virtual void Initialize() {}

private:
    static T* FindExisting()
    {
        for (const auto& scene : engine::World::Current().Scenes()) {
            if (T* found = scene->template Find<T>(false); found && !found->Owner().IsDestroyed()) {
                return found;
            }
        }
        return nullptr;
    }

    static inline engine::Ref<T> instance;
    bool initialized = false;
};

/// Lets its object outlive changes of scene.
class DontDestroyOnLoad final : public engine::Component {
public:
    void OnCreate() override { Owner().SetParent(&engine::World::Current().Persistent(), true); }
};

} // namespace foundation
