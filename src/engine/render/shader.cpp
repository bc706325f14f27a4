#include "engine/render/shader.h"

#include <GLES3/gl3.h>

#include <array>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

GLuint Compile(GLenum stage, std::string_view code)
{
    // Phones calculate in half precision unless told otherwise, and then pictures differ from chip to chip.
    // Shown() turns amounts of light into the colour that a screen wants; three roots stand for the exact
    // curve, which would cost three powers a pixel.
    constexpr std::string_view head = R"(#version 300 es
precision highp float;
precision highp int;
vec3 Shown(vec3 light)
{
    vec3 a = sqrt(light);
    vec3 b = sqrt(a);
    vec3 c = sqrt(b);
    return 0.662002687 * a + 0.684122060 * b - 0.323583601 * c - 0.0225411470 * light;
}
)";
    const GLuint shader = glCreateShader(stage);
    const std::array texts{head.data(), code.data()};
    const std::array lengths{static_cast<GLint>(head.size()), static_cast<GLint>(code.size())};
    glShaderSource(shader, static_cast<GLsizei>(texts.size()), texts.data(), lengths.data());
    glCompileShader(shader);
    return shader;
}

/// What the chip's compiler has to say of a part.
std::string Complaint(GLuint shader)
{
    std::array<char, 2048> words{};
    glGetShaderInfoLog(shader, static_cast<GLsizei>(words.size()), nullptr, words.data());
    return words.data();
}

std::vector<const Shader*>& Unfinished()
{
    static std::vector<const Shader*> shaders;
    return shaders;
}

} // namespace

Shader::Shader(const char* called, std::string_view vertexCode, std::string_view fragmentCode,
               std::vector<const char*> inUnits)
    : name(called),
      samplers(std::move(inUnits)),
      program(glCreateProgram()),
      vertex(Compile(GL_VERTEX_SHADER, vertexCode)),
      fragment(Compile(GL_FRAGMENT_SHADER, fragmentCode))
{
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    glFlush(); // browsers collect what the chip has to do, and it would only begin when somebody waits for it
    Unfinished().push_back(this);
}

void Shader::FinishAll()
{
    while (!Unfinished().empty()) {
        Unfinished().front()->Finish();
    }
}

void Shader::Finish() const
{
    std::erase(Unfinished(), this);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) {
        std::array<char, 2048> words{};
        glGetProgramInfoLog(program, static_cast<GLsizei>(words.size()), nullptr, words.data());
        throw std::runtime_error(std::string("The shader ") + name + " can't be used: " + Complaint(vertex) +
                                 Complaint(fragment) + words.data());
    }
    glDeleteShader(std::exchange(vertex, 0));
    glDeleteShader(std::exchange(fragment, 0));
    glUseProgram(program);
    for (std::size_t unit = 0; unit < samplers.size(); ++unit) {
        glUniform1i(Uniform(samplers[unit]), static_cast<GLint>(unit));
    }
}

Shader::~Shader()
{
    std::erase(Unfinished(), this);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    glDeleteProgram(program);
}

void Shader::Use() const
{
    if (vertex != 0) {
        Finish();
    }
    glUseProgram(program);
}

int Shader::Uniform(std::string_view wanted) const
{
    for (const auto& [known, place] : uniforms) {
        if (known == wanted) {
            return place;
        }
    }
    const std::string text(wanted);
    return uniforms.emplace_back(text, glGetUniformLocation(program, text.c_str())).second;
}

} // namespace engine
