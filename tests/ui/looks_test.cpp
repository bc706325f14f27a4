#include "economy/balance/balance_of.h"
#include "economy/currency/currency.h"
#include "economy/items/catalog.h"
#include "economy/tables/database_assets.h"
#include "engine/data/file.h"
#include "foundation/spare/enum_values.h"
#include "screens/missions/mission_look.h"
#include "ui/looks/item_picture.h"

#include <doctest/doctest.h>

TEST_CASE("Everything that the game knows has a picture")
{
    const auto check = [](const std::string& picture) {
        INFO(picture);
        CHECK(std::filesystem::exists(engine::AssetPath("pictures/" + picture + ".png")));
    };
    for (const auto& item : economy::CatalogDatabase::Instance().Items()) {
        INFO(item->ItemId());
        check(ui::ItemPicture(item->ItemId()));
    }
    for (const economy::HangarBalance& hangar :
         economy::BalanceOf(core::HangarId::FirstHangar).GetAllHangarsBalance()) {
        check(ui::PlanetPicture(hangar.hangarId));
        check(ui::HangarBackground(hangar.hangarId));
    }
    check(ui::PlanetPicture(core::HangarId::Invalid));
    for (int i = 0; i < core::ArtifactResourceCount; ++i) {
        check(ui::ResourcePicture(static_cast<core::ArtifactResource>(i)));
    }
    for (const auto type : {core::CurrencyType::Soft, core::CurrencyType::Hard, core::CurrencyType::Ad,
                            core::CurrencyType::Skill, core::CurrencyType::SeasonSoft}) {
        check(ui::CurrencyPicture(type));
        check(ui::LargeCurrencyPicture(type));
        check(ui::LargeCurrencyPicture({1000, type}));
    }
    for (const auto research : foundation::EnumUtils::GetValues<core::ResearchId>()) {
        check(ui::ResearchPicture(research));
    }
    for (const auto& mission : economy::JsonDatabase<progression::DailyMissionTable>().missions) {
        check(ui::MissionPicture(mission));
    }
    for (int flag = 1; flag <= static_cast<int>(economy::WorkerBoostEffect::SuperDrops); flag *= 2) {
        check(ui::SkillPicture(static_cast<economy::WorkerBoostEffect>(flag)));
        check(ui::SkillPicture(static_cast<economy::WorkerBoostEffect>(flag), true));
    }
}

TEST_CASE("Much Space Cash is a heap")
{
    const auto cash = [](int amount) { return ui::LargeCurrencyPicture({amount, core::CurrencyType::Hard}); };
    CHECK(cash(24) == ui::LargeCurrencyPicture(core::CurrencyType::Hard));
    CHECK(cash(25) != cash(24));
    CHECK(cash(25) == cash(1000));
}
