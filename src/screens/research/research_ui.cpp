#include "screens/research/research_ui.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/hangar_name.h"
#include "engine/ui/registry.h"
#include "foundation/data/enum.h"
#include "production/mission/hangar.h"
#include "production/mission/place.h"
#include "production/research/research_center.h"
#include "progression/map/hangar_preview.h"
#include "ui/looks/hangar_income.h"
#include "ui/looks/item_picture.h"
#include "ui/widgets/card_list.h"

#include <algorithm>
#include <utility>

namespace ui {

REGISTER_COMPONENT(ResearchUI);

using core::HangarId;
using core::ResearchId;
using production::ResearchCenter;

void ResearchUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("GlobalSection", globalSection);
    parts.Bind("Global", global);
    parts.Bind("Local", local);
    parts.Bind("LockedSection", lockedSection);
    parts.Bind("Locked", locked);
    parts.Bind("Place", selection);
    parts.Bind("Place", sign);
    parts.Bind("Place/Title", place);
    parts.Bind("Place/Note", production);
}

void ResearchUI::OnCreate()
{
    selection->OnTargetChanged.Always([this](const HangarId& chosen) { ChangeHangar(chosen); });
}

void ResearchUI::Appear()
{
    BaseFullscreenUI::Appear();
    if (!core::GameSession::Current()) {
        return;
    }
    const core::HangarSession* visited = core::HangarSession::Current();
    hangar = visited ? visited->Info().HangarId() : core::GameSession::Current()->HighestHangar();
    selection->Setup([this] { return hangar; });
    ResearchCenter& center = core::Get<ResearchCenter>();
    ShowList(*global, center.Global());
    globalSection->SetActive(!center.Global().Researches().empty());
    ShowLocked();
    ChangeHangar(hangar);
    following += center.OnResearchUpgraded.Subscribe([this](const production::Research&) { ShowPlace(); });
    // A season that ends takes its hangar along.
    following += core::GameSession::Current()->OnSpaceCenterInitialized.Subscribe([this] {
        ChangeHangar(core::HangarSession::Current()->Info().HangarId());
        selection->EvaluateVisibility();
    });
    keepingUp.Stop();
    keepingUp = Start(KeepUp());
}

// Boosts run out meanwhile.
engine::Routine ResearchUI::KeepUp()
{
    for (;;) {
        co_await engine::Seconds{1};
        ShowPlace();
    }
}

void ResearchUI::OnClosed()
{
    following.Clear();
    BaseFullscreenUI::OnClosed();
}

void ResearchUI::ChangeHangar(HangarId to)
{
    if (core::GameInfo* info = core::GameSession::Current()->Hangar(to)) {
        hangar = to;
        place->SetText(economy::ToLocalizedName(to));
        const std::vector<engine::Colour>& sky = production::Place::Of(to).sky;
        sign->look.face = {sky[1], sky[2]};
        sign->Refresh();
        ShowList(*local, *production::Hangar::Of(*info).researches);
        ShowPlace();
    }
}

ResearchElementUI* ResearchUI::Row(ResearchId id) const
{
    for (ResearchElementUI* row : Owner().FindAll<ResearchElementUI>()) {
        if (row->Id() == id && row->Owner().IsActiveSelf()) {
            return row;
        }
    }
    return nullptr;
}

void ResearchUI::ShowList(engine::Object& list, production::ResearchSet& set) const
{
    std::vector<const production::Research*> researches;
    for (const production::Research& research : set.Researches()) {
        // A season's rockets need no parts that could be spared.
        if (hangar.IsSeasonal() && research.Id() == ResearchId::Sponsoring) {
            continue;
        }
        researches.push_back(&research);
    }
    // What the whole game shares comes as it is paid.
    if (&set == &core::Get<ResearchCenter>().Global()) {
        std::ranges::sort(researches, {}, [](const production::Research* each) {
            return std::pair(each->row.currencyType, each->Id());
        });
    }
    ShowRows(list, "widgets/ResearchRow", researches,
             [&set](engine::Object& row, const production::Research* research) {
                 row.SetName(std::string(foundation::EnumName(research->Id())));
                 row.Get<ResearchElementUI>()->Setup(set, research->Id());
             });
}

void ResearchUI::ShowLocked() const
{
    const HangarId highest = core::GameSession::Current()->HighestHangar();
    std::vector<ResearchId> later;
    for (const production::ResearchRow& row : production::ResearchTable::Instance().researches) {
        if (row.unlockAt > highest) {
            later.push_back(row.id);
        }
    }
    ShowRows(*locked, "widgets/LockedResearch", later, [](engine::Object& tile, ResearchId id) {
        tile.Find<engine::ui::Picture>()->SetSource(ResearchPicture(id));
    });
    lockedSection->SetActive(!later.empty());
}

void ResearchUI::ShowPlace() const
{
    if (const core::GameInfo* info = core::GameSession::Current()->Hangar(hangar)) {
        production->SetText(HangarIncome(progression::HangarPreview::Of(*info)));
    }
}

} // namespace ui
