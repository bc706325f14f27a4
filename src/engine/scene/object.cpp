#include "engine/scene/object.h"

#include "engine/base/guard.h"
#include "engine/scene/world.h"

#include <fmt/format.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace engine {

Object& Object::Create(std::string name, Object* parent, bool active)
{
    Object& below = parent ? *parent : World::Current().ActiveScene();
    below.children.push_back(std::unique_ptr<Object>(new Object(std::move(name))));
    Object& made = *below.children.back();
    made.parent = &below;
    if (active) {
        made.SetActive(true);
    }
    below.TellChildrenChange();
    return made;
}

void Object::TellChildrenChange() const
{
    for (const auto& component : components) {
        component->Call(&Component::OnChildrenChange, "OnChildrenChange");
    }
}

Object::~Object() = default;

std::string Object::Path() const
{
    std::string path = name;
    for (const Object* above = parent; above && above->parent; above = above->parent) {
        path.insert(0, "/").insert(0, above->name);
    }
    return path;
}

void Object::Destroy()
{
    if (!doomed) {
        doomed = true;
        World::Current().doomed.emplace_back(this);
    }
}

void Object::DestroyNow()
{
    doomed = true;
    SetActive(false);
    Visit([](const Object& object) {
        if (object.hostsRoutines) {
            World::Current().Routines().StopAll(object);
        }
        for (const auto& component : object.components) {
            if (component->created) {
                component->Call(&Component::OnDestroy, "OnDestroy");
            }
        }
        return true;
    });
    const std::unique_ptr<Object> freed = Detach();
}

std::unique_ptr<Object> Object::Detach()
{
    auto& siblings = parent ? parent->children : World::Current().scenes;
    const auto here = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
    std::unique_ptr<Object> self = std::move(*here);
    siblings.erase(here);
    if (parent) {
        parent->TellChildrenChange();
    }
    if (World::Current().activeScene == this) {
        World::Current().activeScene = siblings.empty() ? nullptr : siblings.back().get();
    }
    return self;
}

void Object::SetParent(Object* newParent, bool keepPlace)
{
    Object& below = newParent ? *newParent : World::Current().ActiveScene();
    if (&below == parent) {
        return;
    }
    const glm::mat4 place = WorldMatrix();
    below.children.push_back(Detach());
    parent = &below;
    if (keepPlace) {
        SetWorldMatrix(place);
    }
    moved = false;
    MarkMoved();
    RefreshActivity();
    below.TellChildrenChange();
}

std::size_t Object::SiblingIndex() const
{
    const auto& siblings = parent->children;
    return static_cast<std::size_t>(std::ranges::find(siblings, this, &std::unique_ptr<Object>::get) -
                                    siblings.begin());
}

void Object::SetSiblingIndex(std::size_t index)
{
    auto& siblings = parent->children;
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from < to) {
        std::rotate(from, from + 1, to + 1);
    } else {
        std::rotate(to, from, from + 1);
    }
    parent->TellChildrenChange();
}

void Object::MoveToEnd()
{
    SetSiblingIndex(parent->children.size() - 1);
}

Object* Object::Child(std::string_view path) const
{
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    Object* found = nullptr;
    for (const auto& child : children) {
        child->Visit([&](const Object& object) {
            if (object.name == first) {
                found = const_cast<Object*>(&object);
            }
            return found == nullptr;
        });
        if (found) {
            break;
        }
    }
    return found && slash != std::string_view::npos ? found->Child(path.substr(slash + 1)) : found;
}

void Object::SetActive(bool activate)
{
    activeSelf = activate;
    RefreshActivity();
}

void Object::RefreshActivity()
{
    const bool now = activeSelf && (!parent || parent->active);
    if (now != active) {
        Tell(now);
    }
}

void Object::Tell(bool activate)
{
    std::vector<Ref<Component>> told;
    const auto mark = [&](auto& self, Object& object) -> void {
        object.active = activate;
        for (const auto& component : object.components) {
            told.emplace_back(component.get());
        }
        if (!activate && object.hostsRoutines) {
            World::Current().Routines().StopAll(object);
            object.hostsRoutines = false;
        }
        for (const auto& child : object.children) {
            if (child->activeSelf && child->active != activate) {
                self(self, *child);
            }
        }
    };
    mark(mark, *this);
    if (activate) {
        for (const Ref<Component>& component : told) {
            if (component && component->owner->active && !component->created) {
                component->Create();
            }
        }
    }
    for (const Ref<Component>& component : told) {
        if (component) {
            component->SetEnabled(component->enabled);
        }
    }
}

void Object::Attach(std::unique_ptr<Component> component, bool updates, bool presents)
{
    Component& attached = *component;
    attached.owner = this;
    attached.updates = updates;
    attached.presents = presents;
    components.push_back(std::move(component));
    attached.OnAttach();
    if (active) {
        attached.Create();
        attached.SetEnabled(attached.enabled);
    }
}

void Object::Remove(Component& component)
{
    component.SetEnabled(false);
    if (component.created) {
        component.created = false;
        component.Call(&Component::OnDestroy, "OnDestroy");
    }
    const auto here = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
    World::Current().Discard(std::move(*here));
    components.erase(here);
}

bool Component::Call(void (Component::*hook)(), const char* name)
{
    try {
        (this->*hook)();
        return true;
    } catch (...) {
        LogFailure(fmt::format("{}::{} on {}", NameOf(typeid(*this)), name, owner->Path()));
        return false;
    }
}

void Component::Create()
{
    created = true;
    broken = !Call(&Component::OnCreate, "OnCreate");
}

void Component::SetEnabled(bool enable)
{
    enabled = enable;
    const bool run = enabled && created && !broken && owner->active;
    if (run == running) {
        return;
    }
    running = run;
    if (running) {
        World& world = World::Current();
        const auto join = [this](World::CallList& list, bool wanted) {
            if (wanted && std::ranges::find(list.all, Ref<Component>(this)) == list.all.end()) {
                list.all.emplace_back(this);
            }
        };
        join(world.updating, updates);
        join(world.presenting, presents);
        if (!started) {
            world.unstarted.emplace_back(this);
        }
        Call(&Component::OnEnable, "OnEnable");
    } else {
        Call(&Component::OnDisable, "OnDisable");
    }
}

RoutineHandle Component::Start(Routine routine) const
{
    owner->hostsRoutines = true;
    return World::Current().Routines().Start(owner, std::move(routine));
}

RoutineHandle Component::Start(std::function<Routine()> routine) const
{
    owner->hostsRoutines = true;
    return World::Current().Routines().Start(owner, std::move(routine));
}

void Object::SetPosition(const glm::vec3& to)
{
    position = to;
    MarkMoved();
}

void Object::SetRotation(const glm::quat& to)
{
    rotation = to;
    MarkMoved();
}

void Object::SetAngles(const glm::vec3& degrees)
{
    SetRotation(glm::quat(glm::radians(degrees)));
}

void Object::SetScale(const glm::vec3& to)
{
    scale = to;
    MarkMoved();
}

const glm::mat4& Object::WorldMatrix() const
{
    if (moved) {
        glm::mat4 local = glm::mat4_cast(rotation);
        local[0] *= scale.x;
        local[1] *= scale.y;
        local[2] *= scale.z;
        local[3] = glm::vec4(position, 1);
        worldMatrix = parent ? parent->WorldMatrix() * local : local;
        moved = false;
    }
    return worldMatrix;
}

void Object::SetWorldMatrix(const glm::mat4& to)
{
    const glm::mat4 local = parent ? glm::inverse(parent->WorldMatrix()) * to : to;
    position = glm::vec3(local[3]);
    scale = {glm::length(glm::vec3(local[0])), glm::length(glm::vec3(local[1])),
             glm::length(glm::vec3(local[2]))};
    if (glm::determinant(glm::mat3(local)) < 0) {
        scale.x = -scale.x; // mirrored figures stay mirrored
    }
    rotation = glm::quat_cast(glm::mat3(glm::vec3(local[0]) / scale.x, glm::vec3(local[1]) / scale.y,
                                        glm::vec3(local[2]) / scale.z));
    MarkMoved();
}

void Object::SetWorldPosition(const glm::vec3& to)
{
    SetPosition(parent ? glm::vec3(glm::inverse(parent->WorldMatrix()) * glm::vec4(to, 1)) : to);
}

void Object::MarkMoved()
{
    // Where this is marked, everything below is too: a child's matrix is made from its parents' first.
    if (!moved) {
        moved = true;
        ++placementVersion;
        for (const auto& child : children) {
            child->MarkMoved();
        }
    }
}

} // namespace engine
