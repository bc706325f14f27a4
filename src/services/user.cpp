/*
 * The base user has no account, so his device identifies him.
 */
#include "services/user.h"

#include "engine/app/device.h"

namespace services {

std::string User::Id() const
{
    return engine::DeviceId();
}

} // namespace services
