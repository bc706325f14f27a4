#pragma once

#include "engine/scene/component.h"
#include "production/crews/worker.h"

namespace engine {
class Animator;
class ModelRenderer;
class ParticleEmitter;
} // namespace engine

namespace production {

/// Gives a worker a body that does what he is doing. It only looks at him, and only in frames that are seen.
class WorkerLook : public engine::Component {
public:
    void OnCreate() override;
    void OnStart() override;
    void OnPresent() override;

    /// For joy, whatever he is doing; once he has landed he may hop again.
    void Hop();

private:
    float WantedTurn(const Worker::Pose& pose) const;
    void Carry(bool goods);
    float HopHeight() const;

    engine::Ref<Worker> worker;
    engine::Ref<engine::ModelRenderer> body;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::ModelRenderer> cargo;
    engine::Ref<engine::ParticleEmitter> sparks;
    engine::Ref<engine::ParticleEmitter> aura;
    engine::Ref<engine::ParticleEmitter> stars;
    engine::Ref<engine::ParticleEmitter> dust; ///< where cargo is put down
    int incomes = 0;
    int deliveries = 0;
    double hopStart = -1;
    bool isWorking = false;
    bool isBoosted = false;
    float turn = 0; // degrees from the viewer to the left
};

} // namespace production
