#include "production/view/feedback_floor.h"

#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/ui/parts.h"
#include "engine/ui/templates.h"
#include "foundation/number/mathn.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"
#include "production/mission/mission.h"
#include "production/mission/place.h"

#include <string>
#include <utility>

namespace production {

namespace {

constexpr glm::vec3 BoardPlace{-3.3f, 2.8f, -1.45f}; // before the plate

} // namespace

void ShowLoad(engine::ui::Text& text, const foundation::Number& load)
{
    const bool isEmpty = foundation::Mathn::IsApproximatelyZero(load);
    text.SetText(isEmpty ? "000" : load.ToNiceString(true, "0.00"));
    text.SetColour(isEmpty ? engine::Colour::Hex(0xBDB6E8) : engine::Colour());
}

void FeedbackFloor::OnCreate()
{
    area = Owner().Get<BaseWorkArea>();
    goods = engine::Object::Create("FloorGoods", &Owner())
                .Add<engine::ModelRenderer>("floor_goods", Place::Of(area->Mission().info->HangarId()).row);
    for (const char* board : {"Plate", "LoadSign", "EmptySign"}) {
        goods->SetTrait(board,
                        engine::ModelRenderer::Trait::Shadowless); // it would darken the workers' helmets
    }
    engine::Object& board = engine::ui::Templates::Make("hangar/floor_sign", &Owner(), false);
    board.SetPosition(BoardPlace);
    engine::ui::Parts(board, "FeedbackFloor")
        .Get<engine::ui::Text>("Number")
        .SetText(std::to_string(area->FloorNumber() + 1));
    engine::ui::Parts(board, "FeedbackFloor").Bind("Load", load);
    sign = board;
    subscriptions +=
        area->OnSourceWorkBenchValueChange.Subscribe([this](const foundation::Number&) { stale = true; });
    subscriptions += area->OnUnlock.Subscribe([this] { stale = true; });
}

void FeedbackFloor::OnPresent()
{
    if (!std::exchange(stale, false)) {
        return;
    }
    const bool isEmpty = area->WorkBenchSource()->IsEmpty();
    const bool isFuel = area->Mission().IsFuelPhase();
    goods->visible = !area->IsLocked();
    goods->ShowNode("Boxes", !isEmpty && !isFuel);
    goods->ShowNode("Barrels", !isEmpty && isFuel);
    goods->ShowNode("LoadSign", !isEmpty);
    goods->ShowNode("EmptySign", isEmpty);
    sign->SetActive(!area->IsLocked());
    ShowLoad(*load, area->WorkBenchSource()->CurrentLoad());
}

} // namespace production
