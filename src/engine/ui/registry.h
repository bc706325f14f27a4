#pragma once

#include "engine/scene/object.h"
#include "engine/ui/attributes.h"
#include "engine/ui/parts.h"

#include <map>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine::ui {

/// What templates know of a component's type.
struct ComponentType {
    Component& (*add)(Object&);
    Attribute (*set)(Component&, std::string_view name, std::string_view text);
    /// Binds the parts that it needs; none for components without `void Bind(ui::Parts&)`.
    void (*bind)(Component&, Parts&) = nullptr;
    void (*refresh)(Component&) = nullptr;
    const std::type_info* id = nullptr;

    static std::map<std::string, ComponentType, std::less<>>& All();
    static const ComponentType* Of(const Component& component);
};

template <class T>
struct ComponentRegistration {
    explicit ComponentRegistration(const char* name)
    {
        ComponentType type{[](Object& object) -> Component& { return object.Add<T>(); },
                           [](Component& component, std::string_view attribute, std::string_view text) {
                               return SetAttribute(static_cast<T&>(component), attribute, text);
                           }};
        if constexpr (requires(T& component, Parts& parts) { component.Bind(parts); }) {
            type.bind = [](Component& component, Parts& parts) { static_cast<T&>(component).Bind(parts); };
        }
        if constexpr (requires(T& component) { component.Refresh(); }) {
            type.refresh = [](Component& component) { static_cast<T&>(component).Refresh(); };
        }
        type.id = &typeid(T);
        ComponentType::All()[name] = type;
    }
};

} // namespace engine::ui

/// Lets templates use a component by its name: <UpgradeUI/> adds it to the element around it. Attributes set
/// the fields that it describes; `void Bind(engine::ui::Parts&)` gets it its parts,
/// which `Object::Add` doesn't call.
#define REGISTER_COMPONENT(Type)                                                                             \
    static const engine::ui::ComponentRegistration<Type> registrationOf##Type(#Type)
