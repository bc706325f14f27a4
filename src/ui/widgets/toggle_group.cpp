#include "ui/widgets/toggle_group.h"

#include "engine/scene/object.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

REGISTER_COMPONENT(ToggleGroup);

void ToggleGroup::OnCreate()
{
    for (engine::ui::Button* button : Owner().FindAll<engine::ui::Button>()) {
        const int index = static_cast<int>(buttons.size());
        buttons.emplace_back(button);
        subscriptions += button->OnClick.Subscribe([this, index] {
            if (index != active) {
                PlaySound(Sound::ShowPopup);
                SetActiveToggle(index);
                if (!shows.empty()) {
                    const auto& pages = Owner().Parent()->Child(shows)->Children();
                    changing = Start(engine::ui::Follow(pages.at(static_cast<std::size_t>(index))->rect));
                }
                OnToggleChange(index);
            }
        });
    }
    SetActiveToggle(active);
}

void ToggleGroup::SetActiveToggle(int index)
{
    changing.Stop();
    active = index;
    for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
        engine::ui::ApplyStyle(Toggle(i).Owner(), i == active ? on : off);
    }
    if (!shows.empty()) {
        int place = 0;
        for (const auto& page : Owner().Parent()->Child(shows)->Children()) {
            page->SetActive(place++ == active);
        }
    }
}

} // namespace ui
