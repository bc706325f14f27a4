#include "core/session.h"

namespace core {

namespace {
GameSession* current = nullptr;
}

GameSession::GameSession()
{
    current = this;
}

GameSession::~GameSession()
{
    current = nullptr;
}

GameSession* GameSession::Current()
{
    return current;
}

HangarSession* HangarSession::Current()
{
    return current ? current->ActiveHangar() : nullptr;
}

} // namespace core
