#include "core/session.h"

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
