/*
 * Turns names, ids and progress received from other players into values that the game can show and
 * calculate with. Names lose unwanted characters, ids are accepted or refused as a whole, and
 * progress is corrected value by value, so one bad number doesn't cost the rest.
 */
#include "services/people/from_others.h"

#include "core/save/hangar_rules.h"
#include "engine/text/utf8.h"

#include <algorithm>
#include <cctype>
#include <utility>

namespace services {

namespace {

constexpr int LongestName = 20;
constexpr std::size_t LongestId = 64;
constexpr int HighestCount = 1'000'000'000; // as in saves; there is room to count on

/// Blanks that turn the direction of writing, break lines or can't be seen, and what opens mark-up.
bool IsHarmful(char32_t character)
{
    // Both ends of a range count. The blanks 0x20 and 0x3000 lie outside, as Name treats them
    // itself.
    constexpr std::pair<char32_t, char32_t> ranges[] = {
        {0, 0x1F},        {U'<', U'<'},     {U'>', U'>'},     {0x7F, 0xA0},
        {0xAD, 0xAD},     {0x2000, 0x200F}, {0x2028, 0x202F}, {0x205F, 0x206F},
        {0xD800, 0xF8FF}, {0xFEFF, 0xFEFF}, {0xFFF0, 0xFFFF}, {0xE0000, 0xFFFFFFFF}};
    return std::ranges::any_of(
        ranges, [&](const auto& range) { return character >= range.first && character <= range.second; });
}

std::size_t BytesOf(char32_t character)
{
    return character < 0x80 ? 1 : character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
}

foundation::Number Amount(const foundation::Number& amount)
{
    return amount.IsInfinite() || amount < foundation::Number::Zero ? foundation::Number::Zero : amount;
}

} // namespace

std::string FromOthers::Name(std::string_view text)
{
    std::string name;
    int length = 0;
    for (std::size_t at = 0; at < text.size() && length < LongestName;) {
        const std::size_t start = at;
        const char32_t character = engine::text::NextCharacter(text, at);
        const bool isBlank = character == U' ' || character == U'\u3000';
        // A character must have taken as many bytes as its shortest UTF-8 form, two for 0xE9.
        // Blanks at the start or after another blank go too, and nothing dropped counts towards
        // the 20.
        if (IsHarmful(character) || at - start != BytesOf(character) ||
            (isBlank && (name.empty() || name.back() == ' '))) {
            continue;
        }
        name += isBlank ? " " : text.substr(start, at - start);
        ++length;
    }
    // Runs of blanks have shrunk to one, so one removal is enough: "  Ann   Lee " becomes "Ann
    // Lee".
    if (name.ends_with(' ')) {
        name.pop_back();
    }
    return name;
}

bool FromOthers::IsId(std::string_view text)
{
    // The result of isalnum depends on the locale and is undefined for negative values, hence the
    // ASCII check and the unsigned letter.
    return !text.empty() && text.size() <= LongestId && std::ranges::all_of(text, [](unsigned char letter) {
        return letter < 0x80 && (std::isalnum(letter) || letter == '_');
    });
}

PlayerProgress FromOthers::Progress(PlayerProgress progress)
{
    progress.production = Amount(progress.production);
    progress.lifetimeSoftCurrency = Amount(progress.lifetimeSoftCurrency);
    for (int* count : {&progress.rocketsLaunched, &progress.openedLootBoxCount, &progress.researchCount,
                       &progress.superWorkerCount, &progress.workstationLevels, &progress.missionsCompleted,
                       &progress.seasonStats.workstationLevels}) {
        *count = std::clamp(*count, 0, HighestCount);
    }
    const core::HangarId hangar = progress.hangarMax;
    // The rules are asked last, about a place whose numbers have passed Validate.
    if (!core::HangarId::Validate(hangar.planet, hangar.hangar) || hangar.IsSeasonal() ||
        !core::Rules().exists(hangar)) {
        progress.hangarMax = core::HangarId::Invalid;
    }
    for (std::string* id : {&progress.portraitId, &progress.seasonStats.seasonId}) {
        if (!IsId(*id)) {
            id->clear();
        }
    }
    return progress;
}

} // namespace services
