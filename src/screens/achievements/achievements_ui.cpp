/*
 * Fills the overlay with a row for each achievement that may be seen, anew whenever it appears.
 * The reached ones come first, then the open ones that aren't secret. A row gets its name, picture
 * and progress from the achievement, and the faces of friends who have it too.
 */
#include "screens/achievements/achievements_ui.h"

#include "core/session.h"
#include "engine/ui/bar.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "progression/achievements/achievement_manager.h"
#include "screens/friends/face_ui.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(AchievementsUI);

using progression::Achievement;

void AchievementsUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Count", count);
    parts.Bind("List", list);
}

void AchievementsUI::Appear()
{
    OverlayedCloseableUI::Appear();
    if (!core::GameSession::Current()) {
        return;
    }
    // Relies on DestroyNow taking the row out of Children at once; otherwise this would not end.
    while (!list->Children().empty()) {
        list->Children().back()->DestroyNow();
    }
    const auto& reached = core::Get<progression::AchievementManager>().Reached();
    // Compares addresses, so Reached has to point at the very objects that Achievements gives.
    const auto isReached = [&](const Achievement& each) { return std::ranges::count(reached, &each) > 0; };
    for (const bool wanted : {true, false}) {
        for (const Achievement& each : progression::Achievements()) {
            if (isReached(each) == wanted && (wanted || !each.isSecret)) {
                ShowRow(each, wanted);
            }
        }
    }
    // The total includes the hidden secret ones: with 20 achievements, 3 reached and 2 of the
    // others secret, it says "3 / 20" above 18 rows.
    count->SetText(fmt::format("{} / {}", reached.size(), progression::Achievements().size()));
}

void AchievementsUI::ShowRow(const Achievement& achievement, bool isReached)
{
    engine::Object& row = engine::ui::Templates::Make("widgets/AchievementRow", list.Get());
    row.Child("Name")->Get<engine::ui::Text>()->SetText(achievement.Name());
    row.Child("Subject")->Get<engine::ui::Picture>()->SetSource(AchievementPicture(achievement));
    row.Child("Tick")->SetActive(isReached);
    // Both are converted before the division, so that 3 of 4 gives 0.75 and not 0.
    const float share =
        static_cast<float>(achievement.progress(achievement)) / static_cast<float>(achievement.goal);
    engine::Object& bar = *row.Child("Progress");
    // Progress may go past the goal, but the bar ends at 1.
    bar.Get<engine::ui::Bar>()->SetValue(std::min(share, 1.0f), true);
    bar.Child("Standing")->Get<engine::ui::Text>()->SetText(achievement.Standing());
    if (isReached) {
        engine::ui::ApplyStyle(row, "achieved");
        engine::ui::ApplyStyle(*row.Child("Tile"), "achievedTile");
        bar.SetActive(false);
    }

    const auto& friends = core::Get<services::People>().Friends();
    engine::Object& faces = *row.Child("Friends");
    faces.SetActive(!friends.empty());
    auto face = faces.Children().begin();
    for (const services::Person& person : friends) {
        // The row has a fixed set of faces, filled in the order of the friends. Once they are used
        // up, further friends are left out.
        if (face != faces.Children().end() &&
            std::ranges::count(person.achievements, static_cast<int>(achievement.id)) > 0) {
            (*face)->SetActive(true);
            (*face++)->Get<FaceUI>()->Show(person);
        }
    }
}

} // namespace ui
