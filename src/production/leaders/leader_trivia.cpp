#include "production/leaders/leader_trivia.h"

#include "core/tutorial_progress.h"
#include "economy/tables/database_assets.h"
#include "foundation/random/choice.h"
#include "foundation/random/random_provider.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"

#include <vector>

namespace production {

namespace Times = foundation::Settings::SuperWorkerSettings::TriviaSettings;

namespace {

// So that two quick taps don't close what the first has opened.
constexpr double ReadingTime = 1;

struct CompanionText {
    std::string id;
    int type = 0; // tip, fact, story
    std::string shortText;
    std::string expandedText;

    static void Describe(auto& self, auto& fields)
    {
        fields("ID", self.id);
        fields("Type", self.type);
        fields("ShortText", self.shortText);
        fields("ExpandedText", self.expandedText);
    }
};

struct CompanionTexts {
    static constexpr std::string_view Path = "CompanionTexts";
    std::vector<CompanionText> all;
    static void Describe(auto& self, auto& fields) { fields("CompanionTexts", self.all); }
};

} // namespace

std::string NextTrivia()
{
    static const std::vector<CompanionText> texts = [] {
        auto all = economy::JsonDatabase<CompanionTexts>().all;
        foundation::Shuffle(all);
        return all;
    }();
    static std::size_t next = 0;
    return texts.empty() ? "" : texts[next++ % texts.size()].expandedText;
}

std::string LeaderTrivia::Text() const
{
    return foundation::Translate(term);
}

void LeaderTrivia::OnEnable()
{
    Say(Speech::None);
}

void LeaderTrivia::OnDisable()
{
    timer.Stop();
    speech = Speech::None; // whoever has left finishes no sentence
    OnSpeechChange(speech);
}

void LeaderTrivia::Say(Speech next)
{
    timer.Stop();
    speech = next;
    since = engine::Now();
    OnSpeechChange(speech);
    timer = Start(Wait());
}

engine::Routine LeaderTrivia::Wait()
{
    switch (speech) {
    case Speech::None:
        co_await engine::Seconds{Times::IdleTime};
        co_await engine::Until{[] { return !core::Tutorial().InProgress(core::TutorialSequenceId::Main); }};
        term = NextTrivia();
        if (!term.empty()) {
            Say(Speech::Short);
        }
        break;
    case Speech::Short:
        co_await engine::Seconds{Times::MaxShortTextTime};
        Say(Speech::None);
        break;
    case Speech::Long:
        co_await engine::Seconds{Times::MaxLongTextTime};
        OnClose();
        Say(Speech::None);
        break;
    }
}

void LeaderTrivia::Tap()
{
    if (speech == Speech::Short) {
        OnExpand();
        Say(Speech::Long);
    } else if (speech == Speech::Long && engine::Now() - since > ReadingTime) {
        OnClose();
        Say(Speech::None);
    }
}

} // namespace production
