#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A compiled pair of vertex and fragment code. Both get the version line and the precision put in front;
/// attributes take their locations in the code. The chip compiles them beside the game.
class Shader {
public:
    /// The samplers read from the chip's units, in their order.
    Shader(const char* name, std::string_view vertexCode, std::string_view fragmentCode,
           std::vector<const char*> samplers = {});
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    /// The first time, waits for the compiler; throws std::runtime_error with its words.
    void Use() const;
    /// Waits for all that the compiler still has. Before the chip gets other work: it answers in turn.
    static void FinishAll();
    /// The place of a uniform, asked from the driver once.
    int Uniform(std::string_view name) const;

private:
    void Finish() const;

    const char* name;
    std::vector<const char*> samplers;
    unsigned program = 0;
    mutable unsigned vertex = 0; // until it is finished
    mutable unsigned fragment = 0;
    mutable std::vector<std::pair<std::string, int>> uniforms;
};

} // namespace engine
