#include "engine/render/particles.h"

#include "engine/base/log.h"
#include "engine/base/share.h"
#include "engine/data/file.h"
#include "engine/render/quad_painter.h"
#include "engine/render/render_list.h"
#include "engine/render/texture.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace engine {

namespace {

/// The value of a list that is spread evenly over a life.
template <typename T, typename Mix>
T Along(const std::vector<T>& values, float share, const Mix& mix)
{
    if (values.empty()) {
        return T{1};
    }
    const float place = share * static_cast<float>(values.size() - 1);
    const auto i = std::min(static_cast<std::size_t>(place), values.size() - 1);
    const auto next = std::min(i + 1, values.size() - 1);
    return mix(values[i], values[next], place - static_cast<float>(i));
}

Colour MixColours(const Colour& a, const Colour& b, float share)
{
    const glm::vec4 mixed = glm::mix(a.Rgba(), b.Rgba(), share);
    return {mixed.r, mixed.g, mixed.b, mixed.a};
}

} // namespace

void JsonFormat<Range>::Write(JsonWriter& writer, const Range& value)
{
    WriteJson(writer, std::vector{value.low, value.high});
}

void JsonFormat<Range>::Read(const JsonValue& json, Range& value)
{
    if (json.IsNumber()) {
        value.low = value.high = static_cast<float>(json.Double());
        return;
    }
    std::vector<float> ends;
    ReadJson(json, ends);
    if (ends.size() != 2) {
        json.Fail("expected a number or two");
    }
    value = {ends[0], ends[1]};
}

void JsonFormat<glm::vec3>::Write(JsonWriter& writer, const glm::vec3& value)
{
    WriteJson(writer, std::vector{value.x, value.y, value.z});
}

void JsonFormat<glm::vec3>::Read(const JsonValue& json, glm::vec3& value)
{
    std::vector<float> parts;
    ReadJson(json, parts);
    if (parts.size() != 3) {
        json.Fail("expected three numbers");
    }
    value = {parts[0], parts[1], parts[2]};
}

void JsonFormat<Colour>::Write(JsonWriter& writer, const Colour& value)
{
    const auto byte = [](float share) { return std::lround(share * 255); };
    writer.Text(
        fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(value.r), byte(value.g), byte(value.b), byte(value.a)));
}

void JsonFormat<Colour>::Read(const JsonValue& json, Colour& value)
{
    if (!ParseText(json.Text(), value)) {
        json.Fail("expected a colour like #FF8A3D");
    }
}

const ParticleEffect& ParticleEffect::Get(const std::string& name)
{
    static std::unordered_map<std::string, ParticleEffect> known;
    const auto [found, isNew] = known.try_emplace(name);
    if (isNew) {
        std::string error = "there is no such file";
        const auto file = ReadAsset("particles/" + name + ".json");
        if (!file || !FromJson(*file, found->second, &error)) {
            Log::Error("[Particles] {} can't be shown: {}", name, error);
            found->second.maxCount = 0;
        }
    }
    return found->second;
}

std::uint32_t ParticleEmitter::emitters = 0;

ParticleEmitter::ParticleEmitter(const std::string& effectName, bool plays)
    : effect(ParticleEffect::Get(effectName)), playing(plays)
{
}

void ParticleEmitter::OnEnable()
{
    RenderList::Add(this);
    if (playing) {
        Play();
    }
}

void ParticleEmitter::OnDisable()
{
    RenderList::Remove(this);
    particles.clear();
}

void ParticleEmitter::Enlarge(float factor)
{
    Owner().SetScale(glm::vec3(factor));
    effect.size = {effect.size.low * factor, effect.size.high * factor};
}

void ParticleEmitter::Play()
{
    playing = true;
    started = advanced = World::Current().Time().Time();
    due = static_cast<float>(effect.burst);
}

void ParticleEmitter::Stop()
{
    Advance(World::Current().Time().Time());
    playing = false;
}

void ParticleEmitter::Hide()
{
    playing = false;
    particles.clear();
}

bool ParticleEmitter::IsEmitting() const
{
    const double now = World::Current().Time().Time();
    return playing && (effect.duration <= 0 || now - started <= effect.duration);
}

float ParticleEmitter::Pick(const Range& range)
{
    return glm::mix(range.low, range.high, Share(random));
}

Box ParticleEmitter::Reach() const
{
    const float life = effect.lifetime.high;
    const float away =
        effect.speed.high * life + effect.size.high + std::abs(effect.gravity) * life * life / 2;
    Box box;
    box.Add(effect.box * -.5f - away);
    box.Add(effect.box * .5f + away);
    return box.Placed(Owner().WorldMatrix());
}

void ParticleEmitter::Advance(double now)
{
    // What happened longer ago than a particle lives can't be seen any more.
    const double lifetime = effect.lifetime.high;
    const double emissionEnd = effect.duration > 0 ? started + effect.duration : now;
    if (now - advanced > lifetime) {
        particles.clear();
        advanced = now - lifetime;
        due = 0;
    }
    constexpr double longestStep = 1.0 / 30;
    while (advanced < now) {
        const double step = std::min(longestStep, now - advanced);
        if (playing && advanced <= emissionEnd) {
            due += effect.rate * static_cast<float>(step);
            for (; due >= 1; --due) {
                if (static_cast<int>(particles.size()) < effect.maxCount) {
                    Emit();
                }
            }
        }
        Step(static_cast<float>(step));
        advanced += step;
    }
}

void ParticleEmitter::Emit()
{
    const auto side = [this] { return Pick({-1, 1}); };
    Particle made{};
    made.place = glm::vec3(side(), side(), side()) * effect.box * .5f;
    glm::vec3 stray;
    do {
        stray = {side(), side(), side()};
    } while (glm::dot(stray, stray) > 1 || glm::dot(stray, stray) < 1e-4f);
    const glm::vec3 way = glm::mix(glm::normalize(effect.heading), glm::normalize(stray), effect.spread);
    made.velocity = way * Pick(effect.speed);
    if (!effect.follows) {
        const glm::mat4& world = Owner().WorldMatrix();
        made.place = glm::vec3(world * glm::vec4(made.place, 1));
        made.velocity = glm::mat3(world) * made.velocity;
    }
    made.lifetime = std::max(Pick(effect.lifetime), .01f);
    made.size = Pick(effect.size);
    made.turn = Pick(effect.turn);
    made.spin = Pick(effect.spin);
    if (!effect.tints.empty()) {
        made.tint = random() % effect.tints.size();
    }
    particles.push_back(made);
}

void ParticleEmitter::Step(float seconds)
{
    const float kept = std::pow(1 - std::min(effect.drag, .999f), seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity *= kept;
        particle.velocity.y -= effect.gravity * seconds;
        particle.place += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void ParticleEmitter::Draw(QuadPainter& painter, const glm::vec3& right, const glm::vec3& up) const
{
    const Texture& picture = Texture::Get(effect.picture);
    const auto mixSizes = [](float a, float b, float share) { return glm::mix(a, b, share); };
    for (const Particle& particle : particles) {
        const float share = particle.age / particle.lifetime;
        Colour colour = Along(effect.colours, share, MixColours);
        if (!effect.tints.empty()) {
            const Colour& tint = effect.tints[particle.tint];
            colour = {colour.r * tint.r, colour.g * tint.g, colour.b * tint.b, colour.a * tint.a};
        }
        const float half = particle.size * Along(effect.sizes, share, mixSizes) * .5f;
        const float angle = glm::radians(particle.turn);
        const glm::vec3 across = (right * std::cos(angle) + up * std::sin(angle)) * half;
        const glm::vec3 along = (up * std::cos(angle) - right * std::sin(angle)) * half;
        glm::vec3 place =
            effect.follows ? glm::vec3(Owner().WorldMatrix() * glm::vec4(particle.place, 1)) : particle.place;
        if (ground) {
            constexpr float visible = 0.8f; // of a picture's height: the rest is empty
            place.y = std::max(place.y, *ground + half * visible);
        }
        painter.Add(picture, 10, place, across, along, colour, effect.additive);
    }
}

} // namespace engine
