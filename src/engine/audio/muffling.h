#pragma once

namespace engine {

/// Lets a source of OpenAL sound as if heard through a wall: from 0, clear, to 1.
class Muffling {
public:
    void Set(unsigned source, float share);
    /// Before the source goes.
    void Free(unsigned source);

private:
    unsigned filter = 0;
};

} // namespace engine
