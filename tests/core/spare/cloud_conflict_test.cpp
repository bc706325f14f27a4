#include "core/spare/cloud_conflict.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

using namespace core;
using engine::DateTime;

TEST_CASE("a save conflicts with a newer cloud, or one from another device")
{
    const ExpectedErrors errors{"Device metadata missing!"};
    const DateTime time(2024, 3, 1);
    const auto cloudAt = [&](DateTime updated, std::vector<std::pair<std::string, std::string>> custom) {
        return GameSaveMetadata(StorageMetadata{"save", time, updated, std::move(custom)});
    };
    const GameSaveMetadata older = cloudAt(time, {});
    const GameSaveMetadata newer = cloudAt(time + engine::TimeSpan(1), {});
    const GameSaveMetadata mine = cloudAt(time, {{"Device Id", "a"}});
    const GameSaveMetadata other = cloudAt(time, {{"Device Id", "b"}});
    CHECK_FALSE(ConflictsWithCloud(older, nullptr));
    CHECK_FALSE(ConflictsWithCloud(older, &older));
    CHECK(ConflictsWithCloud(older, &newer));
    CHECK_FALSE(ConflictsWithCloud(newer, &older));
    CHECK(ConflictsWithCloud(mine, &other));
    CHECK(ConflictsWithCloud(mine, &older));
    CHECK_FALSE(ConflictsWithCloud(newer, &mine));

    const GameSaveMetadata fresh("a");
    CHECK_FALSE(fresh.hasValue);
    CHECK(fresh.DeviceId() == "a");
    CHECK_FALSE(ConflictsWithCloud(mine, &fresh));
}
