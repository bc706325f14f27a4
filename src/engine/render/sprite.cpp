/*
 * Keeps a sprite in the RenderList from OnEnable until OnDisable; its picture comes from the
 * textures shared by path.
 */
#include "engine/render/sprite.h"

#include "engine/render/render_list.h"
#include "engine/render/texture.h"

namespace engine {

Sprite::Sprite(const std::string& path, glm::vec2 spriteSize, const Colour& spriteTint)
    : picture(&Texture::Get(path)), size(spriteSize), tint(spriteTint)
{
}

void Sprite::OnEnable()
{
    RenderList::Add(this);
}

void Sprite::OnDisable()
{
    RenderList::Remove(this);
}

} // namespace engine
