#pragma once

#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <string>
#include <string_view>

namespace ui {

/// A thing on the map with the clips Locked, Unlock and Unlocked. It is built when it first comes into view,
/// and rests whenever it is out of it.
class MapModel : public engine::Component {
public:
    explicit MapModel(std::string modelName) : model(std::move(modelName)) {}

    /// Makes it on an object of its own, out of view.
    template <class T, class... Arguments>
    static T& Make(engine::Object& parent, const glm::vec3& at, Arguments&&... arguments)
    {
        engine::Object& object = engine::Object::Create("MapModel", &parent, false);
        object.SetPosition(at);
        T& made = object.Add<T>(std::forward<Arguments>(arguments)...);
        object.SetName(made.model);
        return made;
    }

    /// The clip that it plays while it is there; empty for nothing to see.
    void Show(std::string_view clip);
    void SetInView(bool to);
    /// Plays once and goes over into "Unlocked".
    engine::Routine Unlock();

    void OnCreate() override;
    void OnEnable() override;

protected:
    virtual void Dress() {}
    /// The clip has changed, and the colours with it.
    virtual void Paint(std::string_view) {}
    engine::ModelRenderer& Body() const { return *body; }

private:
    std::string model;
    std::string shown;
    bool inView = false;
    engine::Ref<engine::ModelRenderer> body;
    engine::Ref<engine::Animator> animator;
};

/// Keeps its object at a node of the model above it.
class OnNode : public engine::Component {
public:
    explicit OnNode(std::string nodeName) : node(std::move(nodeName)) {}
    void OnEnable() override { OnPresent(); }
    void OnPresent() override
    {
        Owner().SetWorldMatrix(Owner().Parent()->Get<engine::ModelRenderer>()->NodeMatrix(node));
    }

private:
    std::string node;
};

} // namespace ui
