#include "engine/render/animator.h"

#include "engine/base/log.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Animator::OnCreate()
{
    isCreated = true;
    if (auto* renderer = Owner().Find<ModelRenderer>()) {
        renderer->animator = this;
        SetModel(renderer->GetModel());
    }
}

void Animator::OnEnable()
{
    StartTime();
    if (!layers[0].now.state && first) {
        Start(*first, 0, 0, 0);
    }
}

void Animator::OnDisable()
{
    StopTime();
}

void Animator::SetModel(const Model& shown)
{
    model = &shown;
    for (auto& [name, state] : states) {
        state.moves = state.clip.empty() ? nullptr : shown.FindClip(state.clip);
        if (state.moves && state.length <= 0) {
            state.length = state.moves->length;
        }
    }
    posedAt = -1;
}

void Animator::AddState(State state)
{
    std::ranges::sort(state.marks, {}, &Mark::time);
    KnownState known{std::move(state)};
    known.moves = model && !known.clip.empty() ? model->FindClip(known.clip) : nullptr;
    if (known.moves && known.length <= 0) {
        known.length = known.moves->length;
    }
    const auto [added, isNew] = states.insert_or_assign(known.name, std::move(known));
    if (!first) {
        first = &added->second;
        if (IsRunning() && !layers[0].now.state) {
            Start(*first, 0, 0, 0);
        }
    }
}

const Animator::KnownState* Animator::FindState(std::string_view name)
{
    if (const auto found = states.find(name); found != states.end()) {
        return &found->second;
    }
    const Clip* clip = model ? model->FindClip(name) : nullptr;
    if (!clip && isCreated) {
        Log::Error("[Animator] {} has no state named \"{}\"", Owner().Name(), name);
        return nullptr;
    }
    KnownState state;
    state.name = state.clip = name;
    state.length = clip ? clip->length : 0; // the model comes with the object's start
    state.loops = true;
    state.moves = clip;
    return &states.emplace(state.name, state).first->second;
}

void Animator::Play(std::string_view state, int layer)
{
    CrossFade(state, 0, layer);
}

void Animator::CrossFade(std::string_view state, float seconds, int layer)
{
    if (CurrentState(layer) == state && (!moving || IsPlaying(layer))) {
        return;
    }
    if (const KnownState* found = FindState(state)) {
        Start(*found, 0, seconds, layer);
    }
}

void Animator::PlayFrom(std::string_view state, float share, int layer)
{
    if (const KnownState* found = FindState(state)) {
        Start(*found, share, 0, layer);
    }
}

void Animator::Start(const KnownState& state, float share, float fade, int layer)
{
    const auto index = static_cast<std::size_t>(layer);
    if (layers.size() <= index) {
        layers.resize(index + 1);
    }
    Layer& starting = layers[index];
    starting.before = starting.now;
    starting.fadeStart = Now();
    starting.fadeLength = starting.before.state ? fade : 0;
    starting.now = {&state, share * state.length, Now()};
    ++starting.starts;
    posedAt = -1;
    if (moving) {
        BeginTimeline(index);
    }
}

void Animator::StartTime()
{
    moving = true;
    for (std::size_t i = 0; i < layers.size(); ++i) {
        layers[i].now.since = layers[i].before.since = Now();
        BeginTimeline(i);
    }
}

void Animator::StopTime()
{
    for (Layer& layer : layers) {
        layer.now.position = Position(layer.now);
        layer.before.position = Position(layer.before);
        layer.timeline.Stop();
    }
    moving = false;
}

void Animator::SetSpeed(float to)
{
    if (to == speed) {
        return;
    }
    const bool wasMoving = moving;
    if (wasMoving) {
        StopTime();
    }
    speed = to;
    if (wasMoving) {
        StartTime();
    }
}

void Animator::BeginTimeline(std::size_t layer)
{
    layers[layer].timeline.Stop();
    const KnownState* state = layers[layer].now.state;
    const bool hasEnded = state && !state->loops && layers[layer].now.position > state->length;
    if (state && speed > 0 && state->length > 0 && !hasEnded && (!state->loops || !state->marks.empty())) {
        const int start = layers[layer].starts;
        const RoutineHandle timeline = Component::Start(Timeline(layer));
        // A mark at the very start may have led on to another state.
        if (layers[layer].starts == start) {
            layers[layer].timeline = timeline;
        }
    }
}

Routine Animator::Timeline(std::size_t layer)
{
    const int start = layers[layer].starts;
    const KnownState& state = *layers[layer].now.state;
    float position =
        state.loops ? std::fmod(layers[layer].now.position, state.length) : layers[layer].now.position;
    do {
        for (const Mark& mark : state.marks) {
            if (mark.time < position) {
                continue;
            }
            if (mark.time > position) {
                co_await Seconds{(mark.time - position) / speed};
                position = mark.time;
            }
            OnMark.Raise(mark.name);
            if (layers[layer].starts != start) {
                co_return;
            }
        }
        if (state.length > position) {
            co_await Seconds{(state.length - position) / speed};
        }
        position = 0;
    } while (state.loops);

    // From here on it counts as ended.
    layers[layer].now = {&state, std::nextafter(state.length, state.length + 1), Now()};
    if (state.show) {
        state.show(1);
    }
    OnEnd.Raise(state.name);
    if (layers[layer].starts == start && !state.next.empty()) {
        CrossFade(state.next, state.fadeToNext, static_cast<int>(layer));
    }
}

void Animator::AddTransition(Transition transition)
{
    transitions.push_back(std::move(transition));
}

void Animator::SetTrigger(const std::string& name)
{
    parameters[name] = {true, true};
    FollowTransitions();
}

void Animator::SetBool(const std::string& name, bool value)
{
    parameters[name] = {value, false};
    FollowTransitions();
}

void Animator::FollowTransitions()
{
    for (const Transition& transition : transitions) {
        const auto parameter = parameters.find(transition.parameter);
        if (parameter == parameters.end() || parameter->second.value != transition.value ||
            CurrentState() == transition.to ||
            (!transition.from.empty() && CurrentState() != transition.from)) {
            continue;
        }
        if (parameter->second.isTrigger) {
            parameters.erase(parameter);
        }
        CrossFade(transition.to, transition.fade);
        return;
    }
}

const Animator::Playing* Animator::At(int layer) const
{
    const auto index = static_cast<std::size_t>(layer);
    return index < layers.size() && layers[index].now.state ? &layers[index].now : nullptr;
}

float Animator::Position(const Playing& playing) const
{
    if (!moving) {
        return playing.position;
    }
    const double position = playing.position + (Now() - playing.since) * speed;
    // A loop may run for weeks, and its steps would get coarser and coarser.
    const bool loops = playing.state && playing.state->loops && playing.state->length > 0;
    return static_cast<float>(loops ? std::fmod(position, playing.state->length) : position);
}

float Animator::Share(const Playing& playing, float position)
{
    const float length = playing.state->length;
    if (length <= 0) {
        return 1;
    }
    return playing.state->loops ? std::fmod(position, length) / length : std::min(position / length, 1.0f);
}

float Animator::CurrentLength(int layer) const
{
    const Playing* playing = At(layer);
    return playing ? playing->state->length : 0;
}

std::string_view Animator::CurrentState(int layer) const
{
    const Playing* playing = At(layer);
    return playing ? std::string_view(playing->state->name) : std::string_view();
}

float Animator::CurrentShare(int layer) const
{
    const Playing* playing = At(layer);
    return playing ? Share(*playing, Position(*playing)) : 0;
}

bool Animator::IsPlaying(int layer) const
{
    const Playing* playing = At(layer);
    return playing && moving && (playing->state->loops || Position(*playing) <= playing->state->length);
}

void Animator::OnPresent()
{
    for (const Layer& layer : layers) {
        if (layer.now.state && layer.now.state->show && Position(layer.now) <= layer.now.state->length) {
            layer.now.state->show(Share(layer.now, Position(layer.now)));
        }
    }
}

bool Animator::UpdatePose(std::vector<Placement>& pose)
{
    const double now = moving ? Now() : 0;
    const auto moves = [](const Layer& layer) { return layer.now.state && layer.now.state->moves; };
    if (now == posedAt || !model || std::ranges::none_of(layers, moves)) {
        return false;
    }
    posedAt = now;
    pose.clear();
    std::ranges::transform(model->nodes, std::back_inserter(pose), &Model::Node::rest);
    for (const Layer& layer : layers) {
        const float faded = static_cast<float>(Now() - layer.fadeStart);
        if (!layer.before.state || faded >= layer.fadeLength) {
            Sample(layer.now, pose);
            continue;
        }
        fading = pose;
        Sample(layer.before, fading);
        Sample(layer.now, pose);
        for (std::size_t i = 0; i < pose.size(); ++i) {
            pose[i] = Mix(fading[i], pose[i], faded / layer.fadeLength);
        }
    }
    return true;
}

void Animator::Sample(const Playing& playing, std::span<Placement> pose) const
{
    if (playing.state && playing.state->moves) {
        playing.state->moves->Sample(Share(playing, Position(playing)) * playing.state->moves->length, pose);
    }
}

} // namespace engine
