/*
 * Turns the speaker's speech state into a bubble that pops up, grows or fades away. Setup
 * subscribes to the speaker, and a change of speech reaches Show, which prepares the bubble at
 * once and leaves the movement to a single routine held in `moving`. A tap goes to the speaker
 * alone; the bubble changes when he reports a new speech.
 */
#include "screens/leaders/leader_trivia_ui.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/number/mathp.h"
#include "ui/audio/sound_effects_manager.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(SuperWorkerTriviaUI);

namespace {

constexpr const char* Dots = "<size=200%><b>...</b></size>"; // to be seen from afar
constexpr float ShortWidth = 150;
constexpr float LongWidth = 600;
constexpr double FadeTime = 0.12;
constexpr double GrowTime = 0.2;

} // namespace

void SuperWorkerTriviaUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Bubble", bubble);
    parts.Bind("Tap", touchArea);
    parts.Bind("Words", text);
}

void SuperWorkerTriviaUI::OnCreate()
{
    touchArea->OnClick.Always([this] {
        if (speaker) {
            speaker->Tap();
        }
    });
}

void SuperWorkerTriviaUI::Setup(production::LeaderTrivia& itsSpeaker)
{
    speaker = itsSpeaker;
    subscriptions += speaker->OnSpeechChange.Subscribe([this](Speech speech) { Show(speech); });
    subscriptions += speaker->OnExpand.Subscribe([] { PlaySound(Sound::BasicClick); });
    subscriptions += speaker->OnClose.Subscribe([] { PlaySound(Sound::Woosh); });
    OnEnable();
}

void SuperWorkerTriviaUI::OnEnable()
{
    // With the bubble hidden first, Show takes the speech as new: a long story pops up at full
    // width instead of growing from a half-finished one.
    if (speaker) {
        bubble->SetActive(false);
        Show(speaker->CurrentSpeech());
    }
}

void SuperWorkerTriviaUI::Show(Speech speech)
{
    if (!IsRunning()) {
        return; // it catches up once it is seen again
    }
    // A Leave still running would hide the bubble under the new speech, and a GrowTo would
    // overwrite its words. Either may stop with something half faded, so the alphas are put back
    // by hand.
    moving.Stop();
    text->Area().SetAlpha(1);
    if (speech == Speech::None) {
        if (bubble->IsActiveSelf()) {
            moving = Start(Leave());
        }
        return;
    }
    // Has to be read before the bubble is activated: it tells dots that grow from 150 to 600 from
    // a story that appears without them.
    const bool wasThere = bubble->IsActiveSelf();
    bubble->SetActive(true);
    bubble->rect->SetAlpha(1);
    if (speech == Speech::Long && wasThere) {
        moving = Start(GrowTo(LongWidth, speaker->Text()));
        return;
    }
    text->SetText(speech == Speech::Short ? Dots : speaker->Text());
    bubble->rect->SetWidth(speech == Speech::Short ? ShortWidth : LongWidth);
    moving = Start(engine::ui::Appear(bubble->rect));
}

engine::Routine SuperWorkerTriviaUI::GrowTo(float width, std::string words)
{
    co_await engine::ui::Fade(&text->Area(), 0, FadeTime);
    const float before = bubble->rect->Size().x;
    text->SetText(words);
    co_await engine::During{GrowTime, [=, this](float share) {
                                bubble->rect->SetWidth(foundation::Mathfx::Hermite(before, width, share));
                            }};
    co_await engine::ui::Fade(&text->Area(), 1, FadeTime);
}

engine::Routine SuperWorkerTriviaUI::Leave()
{
    co_await engine::ui::Fade(bubble->rect, 0, FadeTime);
    bubble->SetActive(false);
}

} // namespace ui
