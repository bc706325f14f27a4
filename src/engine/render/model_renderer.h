#pragma once

#include "engine/base/colour.h"
#include "engine/render/model.h"
#include "engine/scene/component.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Animator;
class Texture;

/// Shows a model at its object's place. A negative scale mirrors it.
class ModelRenderer : public Component {
public:
    ModelRenderer();
    explicit ModelRenderer(const std::string& modelName, std::string_view look = {});

    void SetModel(const std::string& name);
    const Model& GetModel() const { return *model; }

    /// Repaints the model as a crew or a place does it; the names are those of the palette's rows.
    void SetLook(std::string_view name);

    /// Also while it is hidden or its object is switched off.
    Box WorldBounds() const;

    /// What can be different about single parts, with everything below them.
    enum class Trait : std::uint8_t {
        Hidden = 1,
        Clear = 2,      ///< no fog before it: it hangs in the sky
        Shadowless = 4, ///< casts none
        Sunlit = 8,     ///< none falls on it
    };
    void SetTrait(std::string_view node, Trait trait, bool has = true);
    void ShowNode(std::string_view node, bool show) { SetTrait(node, Trait::Hidden, !show); }
    /// Puts another model into this one's hands: it moves with the node. An empty name takes it away.
    void Attach(std::string_view node, const std::string& modelName);
    /// Where a node stands in the world in the present pose.
    glm::mat4 NodeMatrix(std::string_view node) const;

    /// Switches the picture off and leaves the rest alone, unlike SetEnabled.
    bool visible = true;
    /// Multiplied with everything; black makes a silhouette.
    Colour tint;
    /// 0 makes it grey.
    float saturation = 1;
    /// Width of the soft shadow at its feet; 0 for none.
    float shadow = 0;
    /// What its screens show, and which section of that.
    const Texture* picture = nullptr;
    glm::vec2 pictureOffset{0};
    glm::vec2 pictureScale{1};

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Animator;
    friend class ModelBatches;

    struct Attachment {
        int node;
        const Model* model;
    };

    const std::vector<glm::mat4>& NodeMatrices() const;
    bool Has(Trait trait, int node) const;

    const Model* model;
    std::vector<Attachment> attachments;
    Ref<Animator> animator;
    int row = 0;
    mutable std::vector<Placement> pose; // empty at rest
    std::vector<std::uint8_t> traits;    // by node; empty while there are none
    mutable std::vector<glm::mat4> matrices;
    mutable std::uint32_t matricesVersion = 0;
    mutable bool posed = true;
};

} // namespace engine
