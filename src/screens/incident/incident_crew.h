#pragma once

#include "boosts/incidents/incident_settings.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"

namespace production {
class BaseWorkArea;
class Worker;
} // namespace production

namespace ui {

/// Keeps the people of a work area from their work for as long as it lives: they act out what has happened.
class IncidentCrew {
public:
    IncidentCrew(production::BaseWorkArea& blocked, boosts::IncidentKind what);
    ~IncidentCrew();

    /// It is over; they rejoice instead.
    void Celebrate();

private:
    void ActOut(production::Worker& worker) const;

    engine::Ref<production::BaseWorkArea> area;
    boosts::IncidentKind kind;
    bool isOver = false;
    engine::Subscriptions subscriptions;
};

} // namespace ui
