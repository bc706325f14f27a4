#include "screens/minigame/minigame_companion.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/tables/database_assets.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/random/random_provider.h"
#include "foundation/text/localization.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(MinigameCompanion);

namespace {

constexpr float BubbleMargin = 66;
constexpr std::string_view TutorialMishap = "Main/minigame_29_message";

std::size_t Draw(std::size_t count)
{
    return static_cast<std::size_t>(foundation::RandomProvider::Instance().Range(0, static_cast<int>(count)));
}

std::vector<MinigameCompanionText> TextsOf(LaunchPhase phase)
{
    return economy::JsonDatabase<MinigameCompanionTextDatabase>().GetTexts(phase);
}

} // namespace

void MinigameCompanion::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Bubble", bubble);
    parts.Bind("Speech", speech);
    parts.Bind("Character", character);
    parts.Bind("Background", background);
}

void MinigameCompanion::Show(LaunchPhase phase, engine::Object& area, std::optional<bool> positive)
{
    const std::string words = foundation::Translate(ChooseTerm(phase, positive));
    Owner().SetParent(&area);
    Owner().SetActive(true);
    speech->SetText(words);
    bubble->SetWidth(std::min(speech->ContentWidth() + BubbleMargin, Owner().rect->Size().x));
    character->Show(!positive ? "calm" : *positive ? "happy" : "worried");
    engine::ui::ApplyStyle(background->Owner(), !positive   ? "violetFace"
                                                : *positive ? "greenFace"
                                                            : "redFace");
    Start(engine::ui::Appear(Owner().rect));
}

std::string MinigameCompanion::ChooseTerm(LaunchPhase phase, std::optional<bool> positive)
{
    if (phase != LaunchPhase::Minigame) {
        const auto texts = TextsOf(phase);
        return texts[Draw(texts.size())].message;
    }
    if (!positive) {
        NextMishap();
        return mishap.message;
    }
    const std::vector<std::string>& answers = *positive ? mishap.positive : mishap.negative;
    return answers.empty() ? mishap.message : answers[Draw(answers.size())];
}

void MinigameCompanion::NextMishap()
{
    if (mishaps.empty()) {
        mishaps = TextsOf(LaunchPhase::Minigame);
    }
    std::size_t next = Draw(mishaps.size());
    if (core::GameSession::Current()->Model().totalRocketsLaunched == 0) {
        // The first flight only says what to do.
        for (next = mishaps.size() - 1; next > 0 && mishaps[next].message != TutorialMishap;) {
            --next;
        }
        mishap = mishaps[next];
        return;
    }
    mishap = mishaps[next];
    mishaps.erase(mishaps.begin() + static_cast<std::ptrdiff_t>(next));
}

} // namespace ui
