#include "game/migration/letters.h"

#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>
#include <iterator>
#include <set>
#include <utility>

namespace game {

namespace {

std::vector<CompensationLetter> waiting;
std::set<std::pair<std::string, std::string>> sent; // the save's id and the body

} // namespace

void Send(CompensationLetter letter)
{
    if (letter.amount > 0 && sent.emplace(letter.saveId, letter.body).second) {
        waiting.push_back(std::move(letter));
    }
}

std::vector<CompensationLetter> TakeLetters(const std::string& saveId)
{
    const auto own =
        std::ranges::stable_partition(waiting, [&](const auto& letter) { return letter.saveId != saveId; });
    std::vector<CompensationLetter> taken(std::move_iterator(own.begin()), std::move_iterator(own.end()));
    waiting.erase(own.begin(), own.end());
    return taken;
}

void ShowLetters(const std::vector<CompensationLetter>& letters)
{
    for (const CompensationLetter& letter : letters) {
        ui::QuietMoments::Await([letter] {
            ui::PopupManager::DisplayRewardedModal(
                "A message to you", letter.body, std::to_string(letter.amount),
                ui::CurrencyPicture(letter.currency), ui::PopupManager::AboveEverything,
                [currency = letter.currency, amount = letter.amount] {
                    if (const ui::FeedbackManager* feedback = ui::FeedbackManager::Current()) {
                        feedback->Particles(currency).CreateAndPlay(amount);
                    }
                });
        });
    }
}

} // namespace game
