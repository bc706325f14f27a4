#pragma once

#include "engine/scene/object.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine::ui {

struct TemplateError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What a component finds below its object by name. A part that isn't there is a mistake in the template,
/// told with the file, the component and the name.
class Parts {
public:
    Parts(Object& object, std::string usedBy) : root(object), user(std::move(usedBy)) {}

    template <class T>
    void Bind(std::string_view name, Ref<T>& part) const
    {
        part = &Get<T>(name);
    }

    /// A component of the named object; with T = Object the object itself.
    template <class T>
    T& Get(std::string_view name) const
    {
        T* found = Find<T>(name);
        if (!found) {
            Fail(name, root.Child(name) != nullptr);
        }
        return *found;
    }

    /// Nothing when it isn't there: for parts that a template may leave out.
    template <class T>
    T* Find(std::string_view name) const
    {
        Object* object = root.Child(name);
        if constexpr (std::is_same_v<T, Object>) {
            return object;
        } else {
            return object ? object->Get<T>() : nullptr;
        }
    }

private:
    [[noreturn]] void Fail(std::string_view name, bool isOfAnotherKind) const;

    Object& root;
    std::string user;
};

} // namespace engine::ui
