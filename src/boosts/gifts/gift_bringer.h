#pragma once

#include "boosts/actors/actor.h"
#include "boosts/gifts/gift.h"

#include <optional>
#include <string_view>

namespace engine {
class Animator;
class ModelRenderer;
} // namespace engine

namespace boosts {

/// Somebody with a gift for whoever taps him.
class GiftBringer : public Actor {
public:
    /// There from the tap on.
    const std::optional<Gift>& Brought() const { return gift; }
    /// How long it takes to hand it over.
    virtual double HandOverSeconds() const = 0;

protected:
    /// His body; a child, so that what moves it in its clips leaves his own place alone.
    void Embody(const char* model, float size);
    void OnPointerClick() override;
    void Report(bool wasMet) override;

    virtual std::string_view Name() const = 0; // for statistics
    virtual void HandOver() = 0;

    engine::Ref<engine::ModelRenderer> body;
    engine::Ref<engine::Animator> animator;

private:
    std::optional<Gift> gift;
};

/// Flies over the roof with a crate on a rope, and back. Brakes for a tap and lowers its load.
class PrizeCrane : public GiftBringer {
public:
    static PrizeCrane& Make(double visitSeconds);

    double HandOverSeconds() const override { return 0.9; }

protected:
    std::string_view Name() const override { return "Crane"; }
    void HandOver() override;
    engine::Routine GoAway() override;

private:
    engine::Routine CrossTheSky(double secondsOneWay);
    void ShowDogSign();

    glm::vec3 start{0};
};

/// Appears over a world of the map, wobbles there, and is gone.
class PrizeUfo : public GiftBringer {
public:
    static PrizeUfo& Make(engine::Object& place);

    double HandOverSeconds() const override { return 0.5; }

protected:
    std::string_view Name() const override { return "UFO"; }
    void HandOver() override;
    bool TakesLeave(bool) const override { return true; }
    engine::Routine GoAway() override;

private:
    engine::Routine Wobble();
};

} // namespace boosts
