#pragma once

#include "engine/base/colour.h"
#include "engine/data/json.h"
#include "engine/render/box.h"
#include "engine/scene/component.h"

#include <glm/vec3.hpp>

#include <optional>
#include <random>
#include <string>
#include <vector>

namespace engine {

class QuadPainter;
class Texture;

/// A number, or anything between two.
struct Range {
    float low = 0;
    float high = 0;
};

/// How a cloud of particles looks and moves; read from assets/particles/.
struct ParticleEffect {
    std::string picture = "pictures/particles/glow.png";
    bool additive = false;

    int maxCount = 50;
    float rate = 10;    ///< particles a second
    int burst = 0;      ///< particles at once when it starts
    float duration = 0; ///< seconds of emission; 0 goes on until it is stopped
    glm::vec3 box{0};   ///< they start anywhere inside, centred on the object
    glm::vec3 heading{0, 1, 0};
    float spread = 0;     ///< how far they stray from the heading: 1 is every direction
    bool follows = false; ///< they move along with the object

    Range lifetime{1, 1};
    Range speed{1, 1};
    Range size{.2f, .2f};
    Range turn{0, 0}; ///< degrees at the start
    Range spin{0, 0}; ///< degrees a second
    float gravity = 0;
    float drag = 0; ///< share of the speed lost in a second

    std::vector<Colour> tints;   ///< each particle takes one of them
    std::vector<Colour> colours; ///< over its life, multiplied with its tint
    std::vector<float> sizes;    ///< over its life, times its size

    static void Describe(auto& self, auto& fields)
    {
        fields("picture", self.picture);
        fields("additive", self.additive);
        fields("maxCount", self.maxCount);
        fields("rate", self.rate);
        fields("burst", self.burst);
        fields("duration", self.duration);
        fields("box", self.box);
        fields("heading", self.heading);
        fields("spread", self.spread);
        fields("follows", self.follows);
        fields("lifetime", self.lifetime);
        fields("speed", self.speed);
        fields("size", self.size);
        fields("turn", self.turn);
        fields("spin", self.spin);
        fields("gravity", self.gravity);
        fields("drag", self.drag);
        fields("tints", self.tints);
        fields("colours", self.colours);
        fields("sizes", self.sizes);
    }

    /// By its name in assets/particles/; read once. A missing one is logged and shows nothing.
    static const ParticleEffect& Get(const std::string& name);
};

template <>
struct JsonFormat<Range> {
    static void Write(JsonWriter& writer, const Range& value);
    static void Read(const JsonValue& json, Range& value);
};
template <>
struct JsonFormat<glm::vec3> {
    static void Write(JsonWriter& writer, const glm::vec3& value);
    static void Read(const JsonValue& json, glm::vec3& value);
};
template <>
struct JsonFormat<Colour> {
    static void Write(JsonWriter& writer, const Colour& value);
    static void Read(const JsonValue& json, Colour& value);
};

/// A cloud of particles at its object. Starts when it is switched on. Particles move only while a camera
/// looks at them, and catch up when one does again.
class ParticleEmitter : public Component {
public:
    ParticleEmitter() = default;
    explicit ParticleEmitter(const std::string& effectName, bool plays = true);

    /// This emitter's own copy, free to change.
    ParticleEffect effect;
    /// How high a ground lies on which particles rest. Without one they sink into what is there.
    std::optional<float> ground;

    /// The whole cloud and each of its particles.
    void Enlarge(float factor);

    void Play();
    /// No new ones; those in the air live on.
    void Stop();
    /// Nothing is left to see.
    void Hide();
    bool IsEmitting() const;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Renderer;

    struct Particle {
        glm::vec3 place;
        glm::vec3 velocity;
        float age;
        float lifetime;
        float size;
        float turn;
        float spin;
        std::size_t tint;
    };

    Box Reach() const;
    void Advance(double now);
    void Step(float seconds);
    void Emit();
    void Draw(QuadPainter& painter, const glm::vec3& right, const glm::vec3& up) const;
    float Pick(const Range& range);

    bool playing = true;
    double started = 0;
    double advanced = 0;
    float due = 0; // share of the next particle
    std::vector<Particle> particles;
    std::minstd_rand random{++emitters * 2654435761ul}; // each cloud has its own shape, the same in every run
    static std::uint32_t emitters;
};

} // namespace engine
