#pragma once

#include "core/save/research_models.h"
#include "economy/currency/currency.h"
#include "production/research/research_table.h"

#include <memory>
#include <string>

namespace production {

/// A research that the player can buy levels of, over its saved level.
class Research {
public:
    Research(std::shared_ptr<core::ActiveResearchModel> saved, const ResearchRow& itsRow,
             core::HangarId itsHangar)
        : row(itsRow), hangar(itsHangar), model(std::move(saved))
    {
    }

    const ResearchRow& row;
    /// Whose research it is; Invalid for what serves every hangar.
    const core::HangarId hangar;

    core::ResearchId Id() const { return row.id; }
    int Level() const { return model->currentResearchAmount; }
    bool IsComplete() const { return Level() >= row.maximumResearchAmount; }
    /// A save may name any level; more than the last one brings no more.
    float Bonus() const;
    /// Of the next level.
    economy::Currency Price() const;
    /// Whether there is a next level, and the player has its price.
    bool CanUpgrade() const { return !IsComplete() && Price().CanSpend(); }

    /// What it gives now: "8%".
    std::string BonusText() const;
    /// What each level brings: "Engineers build 10% more".
    std::string EffectText() const;

private:
    friend class ResearchSet;
    std::shared_ptr<core::ActiveResearchModel> model;
};

} // namespace production
