#include "engine/render/model_renderer.h"

#include "engine/render/animator.h"
#include "engine/render/palette.h"
#include "engine/render/render_list.h"
#include "engine/scene/object.h"

#include <algorithm>

namespace engine {

namespace {
const Model Nothing;
}

ModelRenderer::ModelRenderer() : model(&Nothing) {}

ModelRenderer::ModelRenderer(const std::string& modelName, std::string_view look)
    : model(&Model::Get(modelName)), row(look.empty() ? 0 : Palette::Row(look))
{
}

void ModelRenderer::OnCreate()
{
    if (!animator) {
        animator = Owner().FindAbove<Animator>();
    }
    if (animator) {
        animator->SetModel(*model);
    }
}

void ModelRenderer::OnEnable()
{
    RenderList::Add(this);
}

void ModelRenderer::OnDisable()
{
    RenderList::Remove(this);
}

void ModelRenderer::SetModel(const std::string& name)
{
    model = &Model::Get(name);
    traits.clear();
    attachments.clear();
    pose.clear();
    posed = true;
    if (animator) {
        animator->SetModel(*model);
    }
}

void ModelRenderer::SetLook(std::string_view name)
{
    row = Palette::Row(name);
}

Box ModelRenderer::WorldBounds() const
{
    return model->bounds.Placed(Owner().WorldMatrix());
}

void ModelRenderer::SetTrait(std::string_view node, Trait trait, bool has)
{
    const int index = model->NodeIndex(node);
    if (index < 0) {
        return;
    }
    traits.resize(model->nodes.size());
    std::uint8_t& set = traits[static_cast<std::size_t>(index)];
    const auto bit = static_cast<std::uint8_t>(trait);
    set = static_cast<std::uint8_t>(has ? set | bit : set & ~bit);
    if (std::ranges::count(traits, 0) == std::ssize(traits)) {
        traits.clear();
    }
}

void ModelRenderer::Attach(std::string_view node, const std::string& modelName)
{
    const int index = model->NodeIndex(node);
    std::erase_if(attachments, [index](const Attachment& attachment) { return attachment.node == index; });
    if (index >= 0 && !modelName.empty()) {
        attachments.push_back({index, &Model::Get(modelName)});
    }
}

bool ModelRenderer::Has(Trait trait, int node) const
{
    while (!traits.empty() && node >= 0) {
        if (traits[static_cast<std::size_t>(node)] & static_cast<std::uint8_t>(trait)) {
            return true;
        }
        node = model->nodes[static_cast<std::size_t>(node)].parent;
    }
    return false;
}

glm::mat4 ModelRenderer::NodeMatrix(std::string_view node) const
{
    const int index = model->NodeIndex(node);
    return index < 0 ? Owner().WorldMatrix() : NodeMatrices()[static_cast<std::size_t>(index)];
}

const std::vector<glm::mat4>& ModelRenderer::NodeMatrices() const
{
    const glm::mat4& world = Owner().WorldMatrix();
    if (animator && animator->UpdatePose(pose)) {
        posed = true;
    }
    if (!posed && matricesVersion == Owner().PlacementVersion()) {
        return matrices;
    }
    posed = false;
    matricesVersion = Owner().PlacementVersion();
    matrices.resize(model->nodes.size());
    for (std::size_t i = 0; i < matrices.size(); ++i) {
        const Model::Node& node = model->nodes[i];
        const glm::mat4& above = node.parent < 0 ? world : matrices[static_cast<std::size_t>(node.parent)];
        matrices[i] = above * (pose.empty() ? node.rest : pose[i]).Matrix();
    }
    return matrices;
}

} // namespace engine
