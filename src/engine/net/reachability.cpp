#include "engine/net/reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

namespace engine {

namespace {

std::optional<bool>& Pretended()
{
    static std::optional<bool> reachable;
    return reachable;
}

bool LeadsOut(const ifaddrs& link)
{
    constexpr unsigned int working = IFF_UP | IFF_RUNNING;
    const bool hasAddress =
        link.ifa_addr && (link.ifa_addr->sa_family == AF_INET || link.ifa_addr->sa_family == AF_INET6);
    return hasAddress && (link.ifa_flags & working) == working && !(link.ifa_flags & IFF_LOOPBACK);
}

} // namespace

bool IsInternetReachable()
{
    if (Pretended()) {
        return *Pretended();
    }
    ifaddrs* links = nullptr;
    if (getifaddrs(&links) != 0) {
        return false;
    }
    bool found = false;
    for (const ifaddrs* link = links; link && !found; link = link->ifa_next) {
        found = LeadsOut(*link);
    }
    freeifaddrs(links);
    return found;
}

void PretendReachability(std::optional<bool> reachable)
{
    Pretended() = reachable;
}

} // namespace engine
