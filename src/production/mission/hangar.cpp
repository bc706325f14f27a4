#include "production/mission/hangar.h"

#include "core/save/hangar_models.h"
#include "core/session.h"

namespace production {

Hangar& Hangar::Current()
{
    return Of(core::HangarSession::Current()->Info());
}

void Hangar::SetSuperWorker(std::shared_ptr<production::SuperWorker> leader, const std::string& id)
{
    superWorker = std::move(leader);
    Model().superWorkerId = id;
    OnSuperWorkerChange();
}

} // namespace production
