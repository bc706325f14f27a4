#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A compiled pair of vertex and fragment code. Both get the version line and the precision put in front;
/// attributes take their locations in the code.
class Shader {
public:
    /// Throws std::runtime_error with the compiler's words.
    Shader(const char* name, std::string_view vertexCode, std::string_view fragmentCode);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    void Use() const;
    /// The place of a uniform, asked from the driver once.
    int Uniform(std::string_view name) const;

private:
    unsigned program = 0;
    mutable std::vector<std::pair<std::string, int>> uniforms;
};

} // namespace engine
