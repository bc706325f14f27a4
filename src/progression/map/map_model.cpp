#include "progression/map/map_model.h"

#include <utility>

namespace progression {

using engine::Animator;

void MapModel::OnCreate()
{
    body = Owner().Add<engine::ModelRenderer>(model);
    animator = Owner().Add<Animator>();
    animator->AddState({.name = "Unlock", .clip = "Unlock", .next = "Unlocked"});
    Dress();
    Arrange();
}

void MapModel::Show(std::string_view clip)
{
    shown = clip;
    Arrange();
}

void MapModel::SetInView(bool to)
{
    if (std::exchange(inView, to) != to) {
        Arrange();
    }
}

void MapModel::Arrange()
{
    if (animator && !shown.empty()) {
        animator->Play(shown);
        Paint(shown);
    }
    Owner().SetActive(inView && !shown.empty());
}

engine::Routine MapModel::Unlock()
{
    inView = true;
    Show("Unlock");
    // By the clock, so that whoever waits goes on whatever becomes of the picture.
    const double length = animator ? animator->CurrentLength() : 0;
    co_await engine::Seconds{length};
    Show("Unlocked");
}

} // namespace progression
