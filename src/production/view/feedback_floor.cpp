#include "production/view/feedback_floor.h"

#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "production/areas/base_work_area.h"
#include "production/benches/work_bench.h"
#include "production/hangar_context.h"
#include "production/view/place.h"

namespace production {

void FeedbackFloor::OnCreate()
{
    area = Owner().Get<BaseWorkArea>();
    goods = engine::Object::Create("FloorGoods", &Owner())
                .Add<engine::ModelRenderer>("floor_goods", Place::Of(area->Hangar().info->HangarId()).row);
    subscriptions +=
        area->OnSourceWorkBenchValueChange.Subscribe([this](const foundation::Number&) { Refresh(); });
    subscriptions += area->OnUnlock.Subscribe([this] { Refresh(); });
    Refresh();
}

void FeedbackFloor::Refresh()
{
    const bool isEmpty = area->WorkBenchSource()->IsEmpty();
    const bool isFuel = area->Hangar().isFuelPhase();
    goods->visible = !area->IsLocked();
    goods->ShowNode("Boxes", !isEmpty && !isFuel);
    goods->ShowNode("Barrels", !isEmpty && isFuel);
    goods->ShowNode("LoadSign", !isEmpty);
    goods->ShowNode("EmptySign", isEmpty);
}

} // namespace production
