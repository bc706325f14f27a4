#pragma once

namespace engine {

/// The first half of a shader that works on a picture as a whole: one triangle covers it, drawn without
/// corners.
constexpr const char* WholePictureCode = R"(
out vec2 at;
void main()
{
    at = vec2(float((gl_VertexID << 1) & 2), float(gl_VertexID & 2));
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
})";

} // namespace engine
