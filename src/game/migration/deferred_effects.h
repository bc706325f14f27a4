#pragma once

#include "core/currency_type.h"

#include <functional>
#include <string>

/// What a migration wants to show the player once the game is there. Nothing of it is saved.
namespace game::DeferredEffects {

/// Tells the player about currency that the migration has already put into the wallet.
struct CompensationLetter {
    static constexpr const char* Title = "A message to you";
    static constexpr int SortingOrder = 26;

    std::string saveId;
    int amount = 0;
    core::CurrencyType currency = core::CurrencyType::Hard;
    std::string body;
};

/// A letter for nothing isn't sent, and none is sent twice: a save and its copy in the cloud may both be
/// migrated.
void Register(CompensationLetter letter);
void RegisterSignInPrompt();

/// Who shows them. What has nobody to show it waits.
struct Presenter {
    std::function<void(const CompensationLetter&)> showLetter;
    std::function<void()> promptForSignIn;
};
void SetPresenter(Presenter presenter);

/// Shows what waits, in the order of registration. Letters of another save than the loaded one go on waiting.
void Run(const std::string& loadedSaveId);

} // namespace game::DeferredEffects
