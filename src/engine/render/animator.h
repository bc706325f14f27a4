#pragma once

#include "engine/animation/clip.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class ModelRenderer;
struct Model;

/// Plays named states: the clips of the model on this object or below it, and moves written in code. What is
/// seen is worked out only for frames that somebody sees; marks and ends are told exactly on time.
class Animator : public Component {
public:
    struct Mark {
        float time;
        std::string name;
    };
    struct State {
        std::string name;
        /// The clip that moves the model. Its length holds, unless another one is given.
        std::string clip = {};
        float length = 0; ///< seconds
        bool loops = false;
        /// For everything else that moves: gets the share of the length, last of all 1.
        std::function<void(float)> show = nullptr;
        std::vector<Mark> marks = {};
        std::string next = {}; ///< follows at the end
        float fadeToNext = 0;
    };
    /// Goes to a state once a parameter has the value.
    struct Transition {
        std::string parameter;
        std::string to;
        float fade = 0;
        std::string from = {}; ///< empty for any state
        bool value = true;
    };

    /// The first one added plays from the start. The model's clips needn't be added unless they have marks or
    /// end: each is a looping state of its own name.
    void AddState(State state);
    void AddTransition(Transition transition);

    // A state that is playing goes on undisturbed when it is asked for again. On an object that wasn't active
    // yet, it plays once that is.
    void Play(std::string_view state, int layer = 0);
    void CrossFade(std::string_view state, float seconds, int layer = 0);
    /// Starts the state anew, at that share of its length.
    void PlayFrom(std::string_view state, float share, int layer = 0);

    /// Stays set until a transition has used it.
    void SetTrigger(const std::string& name);
    void ResetTrigger(const std::string& name) { parameters.erase(name); }
    void SetBool(const std::string& name, bool value);

    float Speed() const { return speed; }
    void SetSpeed(float to);

    /// Of the state now playing, known from the moment it starts; 0 when there is none.
    float CurrentLength(int layer = 0) const;
    std::string_view CurrentState(int layer = 0) const;
    /// From 0 to 1; a looping state starts again at 0.
    float CurrentShare(int layer = 0) const;
    /// False once a state without loop has reached its end, and while the animator is switched off.
    bool IsPlaying(int layer = 0) const;

    Event<const std::string&> OnMark; ///< the mark's name
    Event<const std::string&> OnEnd;  ///< the state's name; not for those that loop

    void OnCreate() override;
    void OnEnable() override;
    void OnPresent() override;
    void OnDisable() override;

private:
    friend class ModelRenderer;

    struct KnownState : State {
        const Clip* moves = nullptr;
    };
    struct Parameter {
        bool value = false;
        bool isTrigger = false;
    };
    struct Playing {
        const KnownState* state = nullptr;
        float position = 0; // at `since`
        double since = 0;
    };
    struct Layer {
        Playing now;
        Playing before;
        double fadeStart = 0;
        float fadeLength = 0;
        RoutineHandle timeline;
        int starts = 0;
    };

    const KnownState* FindState(std::string_view name);
    void Start(const KnownState& state, float share, float fade, int layer);
    float Position(const Playing& playing) const;
    static float Share(const Playing& playing, float position);
    const Playing* At(int layer) const;
    void StopTime();
    void StartTime();
    void BeginTimeline(std::size_t layer);
    Routine Timeline(std::size_t layer);
    void FollowTransitions();

    // For the model's renderer.
    void SetModel(const Model& shown);
    /// Returns false when the pose is still the one of the last call.
    bool UpdatePose(std::vector<Placement>& pose);
    void Sample(const Playing& playing, std::span<Placement> pose) const;

    const Model* model = nullptr;
    std::map<std::string, KnownState, std::less<>> states;
    const KnownState* first = nullptr;
    std::vector<Transition> transitions;
    std::map<std::string, Parameter> parameters;
    std::vector<Layer> layers{1};
    float speed = 1;
    bool moving = false;
    bool isCreated = false;
    double posedAt = -1;
    std::vector<Placement> fading;
};

} // namespace engine
