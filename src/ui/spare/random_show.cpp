#include "ui/spare/random_show.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "foundation/random/random_provider.h"

namespace ui {

REGISTER_COMPONENT(RandomShow);

void RandomShow::OnCreate()
{
    const auto& all = Owner().Children();
    for (const auto& object : all) {
        object->SetActive(false);
    }
    for (int i = 0; i < max && !all.empty(); ++i) {
        const int drawn = foundation::RandomProvider::Instance().Range(0, static_cast<int>(all.size()));
        all[static_cast<std::size_t>(drawn)]->SetActive(true);
    }
}

} // namespace ui
