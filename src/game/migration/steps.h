#pragma once

#include "core/save/migration.h"

#include <vector>

/// What brings saves of older versions up to the present rules. Each step is named by the version that a save
/// must be older than.
namespace game::Migration {

std::vector<core::GameSaveMigrator> GameSessionSteps();
std::vector<core::GameSaveMigrator> HangarSteps();
std::vector<core::GameSaveMigrator> PlayerSteps();

std::vector<core::GameSaveMigrator> AllSteps();

/// Old saves may hold any number: results stay within the range, and negative counts are none.
int Saturated(long long value);
int Count(int saved);
void Earn(core::BaseCurrencyModel<int>& wallet, int amount);

} // namespace game::Migration
