#pragma once

#include "engine/event/event.h"
#include "engine/input/swipe.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "ui/transitions/ui_transition.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <stdexcept>
#include <vector>

namespace ui {

/// Steps through a list that it doesn't own, round and round, by two arrows or a swipe. Whoever owns the list
/// makes the element current that it tells.
template <class T>
class CyclicSelectionUI : public engine::Component {
public:
    using Elements = std::function<std::vector<T>()>;
    using Current = std::function<T()>;
    using Equality = std::function<bool(const T&, const T&)>;

    engine::Event<const T&> OnTargetChanged;

    /// Changes without the cover that slides over the screen.
    bool changesAtOnce = false;

    static void Describe(auto& self, auto& fields) { fields("changesAtOnce", self.changesAtOnce); }

    void Setup(Elements all, Current now, Equality equality = std::equal_to<T>())
    {
        possible = std::move(all);
        current = std::move(now);
        equal = std::move(equality);
        EvaluateVisibility();
    }

    void GoToCurrentElement() { Change(0); }
    void GoToNextElement() { GoToElement(1); }
    void GoToPreviousElement() { GoToElement(-1); }
    void GoToElement(int offset)
    {
        if (offset == 0) {
            Change(0);
        } else if (IsRunning() && possible && possible().size() > 1) {
            if (changesAtOnce) {
                Change(offset);
            } else if (UITransition* cover = UITransition::Current()) {
                IndexOfCurrent(possible()); // an error before anything moves
                cover->Transition(offset < 0, [self = engine::Ref<CyclicSelectionUI>(this), offset] {
                    if (self) {
                        self->Change(offset);
                    }
                });
            }
        }
    }

    void SetArrowsActive(bool active)
    {
        previous->Owner().SetActive(active);
        next->Owner().SetActive(active);
    }
    void EvaluateVisibility()
    {
        if (possible) {
            SetArrowsActive(possible().size() > 1);
        }
    }

    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("Previous", previous);
        parts.Bind("Next", next);
    }
    void OnCreate() override
    {
        previous->OnClick.Always([this] { GoToPreviousElement(); });
        next->OnClick.Always([this] { GoToNextElement(); });
        Owner().template Add<engine::input::Swipe>().OnSwipe.Always([this](glm::vec2 way) {
            if (std::abs(way.x) > 2 * std::abs(way.y)) {
                GoToElement(way.x > 0 ? -1 : 1);
            }
        });
    }
    void OnEnable() override { EvaluateVisibility(); }

private:
    int IndexOfCurrent(const std::vector<T>& elements) const
    {
        const T now = current();
        const auto found =
            std::ranges::find_if(elements, [&](const T& element) { return equal(element, now); });
        if (found == elements.end()) {
            throw std::out_of_range(fmt::format("{}: the current element is not among the {} to choose from",
                                                Owner().Name(), elements.size()));
        }
        return static_cast<int>(found - elements.begin());
    }
    void Change(int offset)
    {
        const std::vector<T> elements = possible();
        const int count = static_cast<int>(elements.size());
        const int index = ((IndexOfCurrent(elements) + offset) % count + count) % count;
        OnTargetChanged(elements[static_cast<std::size_t>(index)]);
    }

    engine::Ref<engine::ui::Button> previous;
    engine::Ref<engine::ui::Button> next;
    Elements possible;
    Current current;
    Equality equal;
};

} // namespace ui
