#include "screens/piggy_bank/piggy_bank_ui.h"

#include "core/by_type.h"
#include "economy/player/player.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/world.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "engine/ui/touch_area.h"
#include "foundation/format/value_format.h"
#include "foundation/random/random_provider.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "ui/audio/audio_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/command_table/shop.h"
#include "ui/effects/turning_rays.h"
#include "ui/hud/stage_over_game.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(PiggyBankUI);
REGISTER_COMPONENT(PiggyBankLevelsUI);

using foundation::FormatText;
using foundation::Translate;

namespace {

// Far from every hangar, so that nothing of it is in the picture.
constexpr glm::vec3 Stage{4000, 100, 0};
constexpr double TimeToBurst = 2.4;
constexpr double RestBetweenTickles = 0.5;

economy::PiggyBankManager& Bank()
{
    return economy::Player::Current().piggyBank;
}

} // namespace

std::string PiggyBankLevel(int level)
{
    const float bonus = (Bank().GetLevelBonus(level) - 1) * 100;
    return FormatText(
        Translate(bonus > 0 ? "Main/piggy_bank_bonus_description" : "Main/piggy_bank_first_level"), level + 1,
        bonus);
}

void PiggyBankUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Level", level);
    parts.Bind("Limit", limit);
}

void PiggyBankUI::Connect(PersistentUI& hud)
{
    // The shop's tab leads back to the hangar from here, too.
    CommandTableUI& footer = *hud.Find<CommandTableUI>();
    CommandTableTab& tab = footer.ShopTab();
    OnOpen.Always([&tab] { tab.HandleOpen(); });
    OnClose.Always([&tab](Closeable&) {
        if (!Shop::Current()->IsOpen()) {
            tab.HandleClose();
        }
    });
    closeEverythingOnTop = false;

    Owner().Child("Pig")->Get<engine::ui::TouchArea>()->OnClick.Always([this] { Tickle(); });
    Owner().Child("Levels")->Get<engine::ui::Button>()->OnClick.Always(
        [&hud] { hud.Find<PiggyBankLevelsUI>()->Show(); });
    Owner().Child("Back")->Get<engine::ui::Button>()->OnClick.Always([this] { GoBack(); });
    subscriptions += Bank().OnRewardCollected.Subscribe([this] {
        if (IsOpen()) {
            Start(Burst());
        }
    });
    subscriptions += Bank().OnPiggyBankUpgraded.Subscribe([this](int) { ShowLevel(); });
}

void PiggyBankUI::Open()
{
    cameFromShop = Shop::Current()->IsOpen();
    BuildScene();
    BaseFullscreenUI::Open();
    view = Worlds::Enter(Backdrop::Page, scene->Find<engine::Camera>());
    ShowLevel();
    PlaySound(Sound::PigStart);
}

bool PiggyBankUI::GoBack()
{
    PlaySound(Sound::ClosePopup);
    const bool toShop = cameFromShop;
    Close();
    if (toShop) {
        Shop::Open(Shop::Section::PiggyBank);
    }
    return true;
}

void PiggyBankUI::ShowLevel()
{
    level->SetText(Bank().Level() > 0 ? PiggyBankLevel(Bank().Level())
                                      : Translate("Main/shop_iap_piggy_bank_description"));
    limit->SetText(FormatText(Translate("Main/piggy_bank_limit"),
                              foundation::NumberFormatter::ToSpacedThousandString(Bank().CurrentLimit())));
}

void PiggyBankUI::BuildScene()
{
    LeaveScene();
    scene = &engine::World::Current().AddScene("PiggyBank");
    auto& environment = scene->Add<engine::Environment>();
    environment.sky.steps = {{0, engine::Colour::Hex(0x1E1650)},
                             {0.5f, engine::Colour::Hex(0x3B2C8C)},
                             {1, engine::Colour::Hex(0x1E1650)}};
    environment.sky.stars = 80;

    engine::Object& eye = engine::Object::Create("Camera", &*scene);
    eye.SetPosition(Stage + glm::vec3(0, 2.7f, -12.3f));
    eye.SetAngles({10, 0, 0});
    eye.Add<engine::Camera>().order = 10;
    scene->Add<TurningRays>(Stage + glm::vec3(0, 1.4f, 4), engine::Colour::Hex(0x21184A));

    engine::ui::Templates::Make("ui/piggy_bank/stage", &*scene).SetPosition(Stage);
    const auto add = [this](const char* model, const glm::vec3& place, float angle) -> engine::Object& {
        engine::Object& thing = engine::Object::Create(model, &*scene);
        thing.SetPosition(Stage + place);
        thing.SetAngles({0, angle, 0});
        thing.Add<engine::ModelRenderer>(model);
        return thing;
    };
    pig = &add("pig", {0, 0, 0}, -24).Add<engine::Animator>();
    pig->AddState({.name = "Idle", .clip = "Idle", .loops = true});
    for (const char* once : {"Interact1", "Interact2", "Interact3", "Interact4"}) {
        pig->AddState({.name = once, .clip = once, .next = "Idle"});
    }
    pig->AddState({.name = "Open", .clip = "Open"});
    add("coin_drop", {-1.3f, -0.08f, -0.7f}, 20).SetScale(0.65f);
    add("coin_drop", {1.35f, -0.08f, -0.6f}, -35).SetScale(0.65f);
}

void PiggyBankUI::LeaveScene()
{
    view.End();
    if (scene) {
        scene->Destroy();
        scene = nullptr;
    }
}

void PiggyBankUI::OnClosed()
{
    BaseFullscreenUI::OnClosed();
    LeaveScene();
}

void PiggyBankUI::OnDestroy()
{
    LeaveScene();
    BaseFullscreenUI::OnDestroy();
}

void PiggyBankUI::Tickle()
{
    const double now = engine::World::Current().Time().Time();
    if (!pig || now - lastTickle < RestBetweenTickles || StageOverGame::IsOpen()) {
        return;
    }
    lastTickle = now;
    const int way = foundation::RandomProvider::Instance().Range(1, 5);
    pig->PlayFrom("Interact" + std::to_string(way), 0);
    if (auto* audio = core::Find<AudioManager>()) {
        audio->Effects().PigInteract(way);
    }
}

engine::Routine PiggyBankUI::Burst()
{
    // What was inside is presented once the pig has burst.
    const BackdropEntry bursting = Worlds::Enter(Backdrop::Stage, scene->Find<engine::Camera>());
    PlaySound(Sound::PigOpen);
    pig->PlayFrom("Open", 0);
    co_await engine::Seconds{TimeToBurst};
    if (pig) {
        pig->CrossFade("Idle", 0.3f);
    }
}

void PiggyBankLevelsUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Steps", levels);
    parts.Bind("More", more);
}

void PiggyBankLevelsUI::Show()
{
    const auto texts = levels->FindAll<engine::ui::Text>();
    const int count = static_cast<int>(texts.size());
    const int first = std::clamp(Bank().MaxLevel() - count + 1, 0, Bank().Level());
    for (int i = 0; i < count; ++i) {
        texts[i]->SetText(PiggyBankLevel(first + i));
        texts[i]->SetColour(first + i == Bank().Level() ? engine::Colour::Hex(0xFFC93C) : engine::Colour());
        texts[i]->Owner().SetActive(first + i <= Bank().MaxLevel());
    }
    more->SetActive(first + count <= Bank().MaxLevel());
    Open();
}

} // namespace ui
