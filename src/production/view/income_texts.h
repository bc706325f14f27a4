#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

#include <array>
#include <map>

namespace production {

class BaseWorkArea;
class Mission;
class Worker;

/// What a floor earns rises beside its level. Only what is earned before the player's eyes.
class IncomeTexts : public engine::Component {
public:
    void Setup(Mission& itsMission) { mission = itsMission; }
    void OnPresent() override;
    /// An amount rises from there, with a second line for what has multiplied it.
    void Show(const foundation::Number& amount, const glm::vec3& place, float multiplier = 1);

private:
    struct Rising {
        engine::Ref<engine::Object> board;
        engine::Ref<engine::ui::Text> text;
        const BaseWorkArea* floor = nullptr;
        foundation::Number amount;
        double since = 0;
        float start = 0;
    };
    void ShowFor(const BaseWorkArea& floor, const foundation::Number& amount, float multiplier);
    static void SetText(Rising& rising, const foundation::Number& amount, float multiplier);
    void Raise(Rising& rising, const foundation::Number& amount, const glm::vec3& place, float multiplier);
    Rising& NextBoard();

    engine::Ref<Mission> mission;
    std::map<const Worker*, int> seen; // incomes of each worker
    std::array<Rising, 12> boards;
    std::size_t next = 0;
    double lastPresent = 0;
};

} // namespace production
