#pragma once

#include "engine/base/ref.h"
#include "engine/scene/component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

namespace engine {

namespace ui {
class Rect;
}

/// A node of the scene's tree: a transform, an own active flag, components and children.
class Object final : public Trackable {
public:
    /// Makes an object below the parent, or at the top of the active scene. Build larger trees inactive and
    /// activate them once they are complete: then every part exists before the first hook runs.
    static Object& Create(std::string name, Object* parent = nullptr, bool active = true);
    ~Object();

    const std::string& Name() const { return name; }
    void SetName(std::string given) { name = std::move(given); }
    /// The names from below the scene down to this object, as a path that finds it.
    std::string Path() const;

    /// Takes effect at the end of the frame; until then the object works on. Its hooks run at that time.
    void Destroy();
    /// Takes effect inside the call. Never from a hook or routine of the object itself.
    void DestroyNow();
    bool IsDestroyed() const { return doomed; }

    // Hierarchy
    Object* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Object>>& Children() const { return children; }
    /// With `keepPlace` the object stays where it is seen; else its local placement is kept.
    void SetParent(Object* newParent, bool keepPlace = false);
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index);
    void MoveToEnd();
    /// The first descendant of that name, or by a path of names ("Panel/Buy"), hidden ones included.
    Object* Child(std::string_view path) const;

    // Activity
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return active; }
    void SetActive(bool activate);

    // Components
    template <typename T, typename... Args>
    T& Add(Args&&... args)
    {
        auto made = std::make_unique<T>(std::forward<Args>(args)...);
        T& component = *made;
        Attach(std::move(made), Overrides<T>(&T::OnUpdate, &Component::OnUpdate),
               Overrides<T>(&T::OnPresent, &Component::OnPresent));
        return component;
    }
    template <typename T>
    T* Get() const
    {
        for (const auto& component : components) {
            if (auto* found = dynamic_cast<T*>(component.get())) {
                return found;
            }
        }
        return nullptr;
    }
    /// The first component of that type on this object or below it, in hierarchy order.
    template <typename T>
    T* Find(bool includeInactive = true) const
    {
        T* found = nullptr;
        Visit(
            [&](const Object& object) {
                found = object.Get<T>();
                return found == nullptr;
            },
            includeInactive);
        return found;
    }
    template <typename T>
    std::vector<T*> FindAll(bool includeInactive = true) const
    {
        std::vector<T*> all;
        Visit(
            [&](const Object& object) {
                for (const auto& component : object.components) {
                    if (auto* found = dynamic_cast<T*>(component.get())) {
                        all.push_back(found);
                    }
                }
                return true;
            },
            includeInactive);
        return all;
    }
    /// The nearest component of that type on this object or above it.
    template <typename T>
    T* FindAbove() const
    {
        for (const Object* object = this; object; object = object->parent) {
            if (T* found = object->Get<T>()) {
                return found;
            }
        }
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }
    void Remove(Component& component);

    /// Walks this object and everything below it, parents first. The visitor returns false to stop.
    template <typename Visitor>
    bool Visit(const Visitor& visitor, bool includeInactive = true) const
    {
        if (!includeInactive && !active) {
            return true;
        }
        if (!visitor(*this)) {
            return false;
        }
        for (const auto& child : children) {
            if (!child->Visit(visitor, includeInactive)) {
                return false;
            }
        }
        return true;
    }

    // Placement, in the parent's space
    const glm::vec3& Position() const { return position; }
    const glm::quat& Rotation() const { return rotation; }
    const glm::vec3& Scale() const { return scale; }
    void SetPosition(const glm::vec3& to);
    void SetRotation(const glm::quat& to);
    /// Degrees around x, y and z.
    void SetAngles(const glm::vec3& degrees);
    void SetScale(const glm::vec3& to);
    void SetScale(float to) { SetScale(glm::vec3(to)); }

    // Placement, in the world
    const glm::mat4& WorldMatrix() const;
    glm::vec3 WorldPosition() const { return glm::vec3(WorldMatrix()[3]); }
    void SetWorldPosition(const glm::vec3& to);
    void SetWorldMatrix(const glm::mat4& to);
    /// Counts up whenever the world matrix may have changed.
    std::uint32_t PlacementVersion() const { return placementVersion; }

    /// Bits that cameras and touches choose by.
    std::uint32_t layer = 1;
    /// The rectangle of an element of the interface, kept by that component itself.
    ui::Rect* rect = nullptr;

private:
    friend class World;
    friend class Component;

    explicit Object(std::string given) : name(std::move(given)) {}

    // A class that doesn't override a hook names the base's own member function.
    template <typename T, typename Own, typename Base>
    static constexpr bool Overrides(Own, Base)
    {
        return !std::is_same_v<Own, Base>;
    }

    void Attach(std::unique_ptr<Component> component, bool updates, bool presents);
    std::unique_ptr<Object> Detach();
    void TellChildrenChange() const;
    void RefreshActivity();
    void MarkMoved();
    void Tell(bool activate);

    std::string name;
    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool activeSelf = false;
    bool active = false;
    bool doomed = false;
    bool hostsRoutines = false;

    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};
    mutable glm::mat4 worldMatrix{1};
    mutable bool moved = true;
    std::uint32_t placementVersion = 1;
};

} // namespace engine
