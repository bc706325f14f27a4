#include "core/by_type.h"
#include "devtools/options/groups.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/people/people.h"

#include <algorithm>

namespace devtools {

namespace {

services::People& People()
{
    return core::Get<services::People>();
}

/// Its outcome shows in what the player sees of his friends.
void Do(std::function<engine::Routine(services::Backend::Outcome&)> work)
{
    foundation::CoroutineRunner::Instance().StartCoroutine([work = std::move(work)]() -> engine::Routine {
        services::Backend::Outcome outcome{};
        co_await work(outcome);
    });
}

void Join(const std::string& text)
{
    const std::size_t space = std::min(text.find(' '), text.size());
    Do([name = text.substr(0, space), word = text.substr(space)](auto& outcome) {
        return People().Join(name, word, outcome);
    });
}

} // namespace

OptionGroup Groups::Social()
{
    return {"Social",
            {{"JoinFriends", Text{"NAME [NUMBER]", Join}},
             {"LeaveFriends", [] { Do([](auto& outcome) { return People().Leave(outcome); }); }},
             {"RefreshFriends", [] { Do([](auto& outcome) { return People().Refresh(outcome); }); }},
             {"Portrait", Text{"ID", [](const std::string& id) { People().ChangePortrait(id); }}}}};
}

} // namespace devtools
