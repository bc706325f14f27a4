#include "services/remote_config/remote_config_object.h"

#include <algorithm>
#include <stdexcept>

namespace services {

RemoteConfigObjectBase::RemoteConfigObjectBase(std::string itsKey) : key(std::move(itsKey))
{
    if (std::ranges::count(List(), key, &RemoteConfigObjectBase::Key) > 0) {
        throw std::logic_error("the remote value \"" + key + "\" is declared twice");
    }
    List().push_back(this);
}

RemoteConfigObjectBase::~RemoteConfigObjectBase()
{
    std::erase(List(), this);
}

void RemoteConfigObjectBase::RefreshAll(const RemoteValues& values)
{
    for (RemoteConfigObjectBase* object : List()) {
        if (const auto text = values(object->key)) {
            object->Take(*text);
        } else {
            object->Withdraw();
        }
    }
}

void RemoteConfigObjectBase::EndRun()
{
    for (RemoteConfigObjectBase* object : List()) {
        object->ForgetRead();
        object->Withdraw();
    }
}

std::vector<RemoteConfigObjectBase*>& RemoteConfigObjectBase::List()
{
    // Never destroyed: values of other files may end after it would.
    static auto* list = new std::vector<RemoteConfigObjectBase*>;
    return *list;
}

} // namespace services
