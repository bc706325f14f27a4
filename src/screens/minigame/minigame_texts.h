#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace ui {

/// The part of the launch that the companion speaks about.
enum class LaunchPhase { PreLaunch, Preparation, Minigame };

/// Terms of what the companion says, and of his answers to how it went.
struct MinigameCompanionText {
    LaunchPhase phase = LaunchPhase::PreLaunch;
    std::string message;
    std::vector<std::string> positive;
    std::vector<std::string> negative;

    static void Describe(auto& self, auto& fields)
    {
        fields("LaunchPhase", self.phase);
        fields("Message", self.message);
        fields("Positive", self.positive);
        fields("Negative", self.negative);
    }
    void AfterRead()
    {
        std::erase(positive, "");
        std::erase(negative, "");
    }
};

struct MinigameCompanionTextDatabase {
    static constexpr std::string_view Path = "MinigameCompanionTexts";

    std::vector<MinigameCompanionText> texts;

    /// In the order of the file.
    std::vector<MinigameCompanionText> GetTexts(LaunchPhase phase) const
    {
        std::vector<MinigameCompanionText> found = texts;
        std::erase_if(found, [phase](const MinigameCompanionText& text) { return text.phase != phase; });
        return found;
    }

    static void Describe(auto& self, auto& fields) { fields("MinigameCompanionTexts", self.texts); }
};

} // namespace ui
