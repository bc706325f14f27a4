#pragma once

#include <memory>

namespace engine {

class GraphicsDevice;

/// Draws what the cameras see. Make one after the device and let it go before it:
///
///     device.BeginFrame();
///     renderer.Draw();
///     device.BeginOverlay();
///     …the interface…
///     device.EndFrame();
class Renderer {
public:
    explicit Renderer(GraphicsDevice& device);
    ~Renderer();

    void Draw();

private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace engine
