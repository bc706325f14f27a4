#pragma once

#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "foundation/random/random_provider.h"

#include <glm/vec2.hpp>

#include <map>
#include <string>

namespace production {

/// Shows one of the equal tiles of a model's picture, such as one of many faces.
class TiledTextureHandler : public engine::Component {
public:
    glm::ivec2 tilesInTexture{1};
    bool randomTexture = true;

    glm::ivec2 CurrentTextureOffset() const { return shown; }

    void OnCreate() override
    {
        target = Owner().Find<engine::ModelRenderer>();
        if (target) {
            target->pictureScale = 1.0f / glm::vec2(tilesInTexture);
            if (randomTexture) {
                SetRandomTexture();
            }
        }
    }
    void SetTexture(glm::ivec2 tile)
    {
        shown = tile;
        target->pictureOffset = target->pictureScale * glm::vec2(tile);
    }
    glm::ivec2 SetRandomTexture()
    {
        foundation::IRandomProvider& random = foundation::RandomProvider::Instance();
        const int column = random.Range(0, tilesInTexture.x);
        SetTexture({column, random.Range(0, tilesInTexture.y)});
        return shown;
    }

private:
    engine::Ref<engine::ModelRenderer> target;
    glm::ivec2 shown{0};
};

/// The tiles by their names. An unknown one throws std::out_of_range.
struct WorkerSpriteCoordinateTranslator {
    std::map<std::string, glm::ivec2> coordinates;

    glm::ivec2 GetCoordinate(const std::string& textureId) const { return coordinates.at(textureId); }
};

} // namespace production
