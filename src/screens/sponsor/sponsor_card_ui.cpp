#include "screens/sponsor/sponsor_card_ui.h"

#include "core/by_type.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"

#include <array>
#include <cmath>
#include <utility>

namespace ui {

REGISTER_COMPONENT(SponsorCardUI);

using foundation::Translate;

namespace {

constexpr double Length = 8;

/// The pictures, and the names of the texts. They take turns.
constexpr std::array<std::string_view, 4> Sponsors{"noodles", "boots", "lamp", "wipes"};

} // namespace

void SponsorCardUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Product", picture);
    parts.Bind("Name", name);
    parts.Bind("Words", words);
    parts.Bind("Ring", ring);
    parts.Bind("Left", left);
    parts.Bind("Leave", leave);
}

void SponsorCardUI::Connect(PersistentUI&)
{
    // An alert on top that waits for its button would else keep the card open, and the reward back.
    closeEverythingOnTop = false;
    leave->OnClick.Always([this] { Close(); });
    network = core::Find<services::SponsorNetwork>();
    if (network) {
        network->show = [this](services::SponsorNetwork::Closed then) { Show(std::move(then)); };
    }
}

SponsorCardUI::~SponsorCardUI()
{
    if (network) {
        network->show = nullptr;
    }
    Answer(); // it may never have been seen
}

// Now, while all those are still there who may hear of it.
void SponsorCardUI::OnDestroy()
{
    OverlayedCloseableUI::OnDestroy();
    Answer();
}

void SponsorCardUI::Show(services::SponsorNetwork::Closed then)
{
    closed = std::move(then);
    isOver = false;
    const std::string sponsor(Sponsors[next++ % Sponsors.size()]);
    picture->SetSource("sponsors/" + sponsor);
    name->SetText(Translate("Main/sponsor_" + sponsor));
    words->SetText(Translate("Main/sponsor_" + sponsor + "_words"));
    Open();
}

void SponsorCardUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    if (closed) {
        Start(CountDown());
    }
}

engine::Routine SponsorCardUI::CountDown()
{
    const auto show = [this](float share) {
        ring->look.sweep = 1 - share;
        ring->Refresh();
        left->SetText(std::to_string(std::lround(std::ceil(Length * (1 - share)))));
    };
    show(0);
    co_await engine::During{Length, show};
    isOver = true;
    Close();
}

void SponsorCardUI::OnClosed()
{
    OverlayedCloseableUI::OnClosed();
    Answer();
}

void SponsorCardUI::Answer()
{
    if (const auto tell = std::exchange(closed, {})) {
        tell(isOver);
    }
}

engine::Routine SponsorCardUI::Arrive()
{
    Owner().rect->SetAlpha(0);
    return engine::ui::Fade(Owner().rect, 1, 0.2);
}

engine::Routine SponsorCardUI::Leave()
{
    return engine::ui::Fade(Owner().rect, 0, 0.2);
}

} // namespace ui
