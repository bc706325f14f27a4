#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/swipe.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/transitions/ui_transition.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace ui {

/// Steps through a list that it doesn't own, round and round, by two arrows or a swipe. Whoever owns the list
/// makes the element current that it tells. When the current one has left the list, it begins at the end that
/// it is asked for. Nothing is chosen on a window that closes, and no swipe reaches one beneath another.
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

    void GoToNextElement() { GoToElement(1); }
    void GoToPreviousElement() { GoToElement(-1); }
    void GoToElement(int offset)
    {
        if (offset == 0) {
            Change(0);
        } else if (CanChoose() && possible && possible().size() > 1) {
            if (changesAtOnce) {
                Change(offset);
            } else if (UITransition* cover = UITransition::Current()) {
                cover->Transition(offset < 0, [self = engine::Ref<CyclicSelectionUI>(this), offset] {
                    if (self && self->CanChoose()) {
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
            if (IsOnTop() && std::abs(way.x) > 2 * std::abs(way.y)) {
                GoToElement(way.x > 0 ? -1 : 1);
            }
        });
    }
    void OnEnable() override { EvaluateVisibility(); }

private:
    bool CanChoose() const { return IsRunning() && Owner().rect->IsInteractableHere(); }
    bool IsOnTop() const
    {
        const CloseableUIManager* windows = CloseableUIManager::Current();
        const Closeable* own = Owner().template FindAbove<Closeable>();
        return !windows || !own || windows->CurrentOpen() == own;
    }
    void Change(int offset)
    {
        const std::vector<T> elements = possible();
        if (elements.empty()) {
            return;
        }
        const T now = current();
        const auto found =
            std::ranges::find_if(elements, [&](const T& element) { return equal(element, now); });
        const int count = static_cast<int>(elements.size());
        const int from = found != elements.end() ? static_cast<int>(found - elements.begin())
                         : offset > 0            ? -1
                                                 : 0;
        const int index = ((from + offset) % count + count) % count;
        OnTargetChanged(elements[static_cast<std::size_t>(index)]);
    }

    engine::Ref<engine::ui::Button> previous;
    engine::Ref<engine::ui::Button> next;
    Elements possible;
    Current current;
    Equality equal;
};

} // namespace ui
