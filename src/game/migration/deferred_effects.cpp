#include "game/migration/deferred_effects.h"

#include <algorithm>
#include <optional>
#include <set>
#include <utility>
#include <vector>

namespace game::DeferredEffects {

namespace {

// No letter stands for the sign-in prompt.
std::vector<std::optional<CompensationLetter>> waiting;
std::set<std::pair<std::string, std::string>> sent; // the save's id and the body

Presenter presenter;

} // namespace

void Register(CompensationLetter letter)
{
    if (letter.amount > 0 && sent.emplace(letter.saveId, letter.body).second) {
        waiting.emplace_back(std::move(letter));
    }
}

void RegisterSignInPrompt()
{
    if (std::ranges::find_if(waiting, [](const auto& letter) { return !letter; }) == waiting.end()) {
        waiting.emplace_back();
    }
}

void SetPresenter(Presenter newPresenter)
{
    presenter = std::move(newPresenter);
}

void Run(const std::string& loadedSaveId)
{
    for (auto& letter : std::exchange(waiting, {})) {
        if (letter && presenter.showLetter && letter->saveId == loadedSaveId) {
            presenter.showLetter(*letter);
        } else if (!letter && presenter.promptForSignIn) {
            presenter.promptForSignIn();
        } else {
            waiting.push_back(std::move(letter));
        }
    }
}

} // namespace game::DeferredEffects
