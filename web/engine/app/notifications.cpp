#include "engine/app/notifications.h"

namespace engine {

/// A hidden page stands still and has nothing to tell.
bool CanNotify()
{
    return false;
}

std::unique_ptr<Notifications> DesktopNotifications(const std::string&)
{
    return nullptr;
}

} // namespace engine
