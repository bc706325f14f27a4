#pragma once

#include "engine/render/environment.h"
#include "engine/render/shader.h"

namespace engine {

class GraphicsDevice;

/// Paints gradient and stars where nothing else has been drawn.
class SkyPainter {
public:
    SkyPainter();
    ~SkyPainter();

    void Draw(GraphicsDevice& device, const Sky& sky, float cameraHeight);

private:
    Shader shader;
    unsigned vertexArray = 0;
    unsigned buffer = 0;
};

} // namespace engine
