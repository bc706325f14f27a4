#include "screens/universe_map/galaxy/map_model.h"

namespace ui {

using engine::Animator;

void MapModel::OnCreate()
{
    body = Owner().Add<engine::ModelRenderer>(model);
    animator = Owner().Add<Animator>();
    animator->AddState({.name = "Unlock", .clip = "Unlock", .next = "Unlocked"});
    Dress();
}

void MapModel::OnEnable()
{
    animator->Play(shown);
    Paint(shown);
}

void MapModel::Show(std::string_view clip)
{
    const bool wasRunning = IsRunning();
    shown = clip;
    Owner().SetActive(inView && !shown.empty());
    if (wasRunning && IsRunning()) {
        OnEnable();
    }
}

void MapModel::SetInView(bool to)
{
    inView = to;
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

} // namespace ui
