/*
 * Keeps a pointer to the living application session and one to the game session, set on
 * construction and cleared on destruction. The hangar session is reached through the game session.
 */
#include "core/session.h"

#include "core/save/game_session_model.h"

#include <algorithm>

namespace core {

namespace {
ApplicationSession* application = nullptr;
GameSession* current = nullptr;
} // namespace

ApplicationSession::ApplicationSession()
{
    application = this;
}

ApplicationSession::~ApplicationSession()
{
    application = nullptr;
}

ApplicationSession* ApplicationSession::Current()
{
    return application;
}

GameSession::GameSession()
{
    current = this;
}

GameSession::~GameSession()
{
    // The old session has to be gone before a new one is made, or this would clear the new one's
    // pointer.
    current = nullptr;
}

GameSession* GameSession::Current()
{
    return current;
}

HangarId GameSession::HighestHangar() const
{
    const auto& owned = model->availableHangars;
    return owned.empty() ? HangarId::FirstHangar : std::ranges::max(owned);
}

HangarSession* HangarSession::Current()
{
    return current ? current->ActiveHangar() : nullptr;
}

std::array<const ByType*, 3> Sessions()
{
    // From the narrowest to the widest; any of them can be null.
    return {HangarSession::Current(), current, application};
}

} // namespace core
