#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/leaders/leader_view.h"
#include "ui/widgets/progress_ui.h"

namespace ui {

/// A leader among the others: tells at a glance whether he works, waits, could be better or is still unknown.
/// Its object is named by his id.
class WorkerCollectionCard : public engine::Component {
public:
    engine::Event<WorkerCollectionCard&> OnCardSelected;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    /// The view has to stay where it is.
    void Setup(const production::SuperWorkerView& itsLeader);
    void UpdateCard();
    const production::SuperWorkerView& WorkerInfo() const { return *leader; }
    /// His hangar hasn't been reached, and none of his cards was found.
    bool IsUnavailable() const;

private:
    const production::SuperWorkerView* leader = nullptr;
    engine::Ref<engine::ui::Picture> portrait;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<ProgressUI> cards;
    engine::Ref<engine::Object> workplace;
    engine::Ref<engine::Object> isNew;
    engine::Ref<engine::Object> isLocked;
};

/// A leader's cards on their way to his next level, on a bar anywhere.
void ShowCards(ProgressUI& bar, const production::SuperWorkerView& leader);
/// The hangar where he works, if he does.
void ShowWorkplace(engine::Object& sign, const production::SuperWorkerView& leader);
/// "Level 4"; who hasn't joined is "Locked".
std::string LevelText(const production::SuperWorkerView& leader);

} // namespace ui
