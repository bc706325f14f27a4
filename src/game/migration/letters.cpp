#include "game/migration/letters.h"

#include "game/migration/deferred_effects.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/popup_manager.h"

#include <fmt/format.h>

namespace game {

void PresentLetters()
{
    DeferredEffects::Presenter presenter;
    presenter.showLetter = [](const DeferredEffects::CompensationLetter& letter) {
        ui::PopupManager::DisplayRewardedModal(letter.Title, letter.body, fmt::format("+{}", letter.amount),
                                               ui::CurrencyPicture(letter.currency), letter.SortingOrder,
                                               [currency = letter.currency, amount = letter.amount] {
                                                   if (const ui::FeedbackManager* feedback =
                                                           ui::FeedbackManager::Current()) {
                                                       feedback->Particles(currency).CreateAndPlay(amount);
                                                   }
                                               });
    };
    DeferredEffects::SetPresenter(std::move(presenter));
}

} // namespace game
