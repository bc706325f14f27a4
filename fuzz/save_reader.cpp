#include "core/save/game_save_file.h"
#include "core/save/ranges.h"
#include "engine/data/json.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

/// Whatever lies in a save file, it is refused, or read as a save that is in range and can be written and
/// read again.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    core::GameSaveFile save;
    std::vector<std::string> problems;
    if (!engine::FromJson({reinterpret_cast<const char*>(data), size}, save, nullptr, &problems)) {
        return 0;
    }
    core::CheckRanges(save.model);
    const std::string text = engine::ToJson(save);
    core::GameSaveFile again;
    std::string error;
    if (!engine::FromJson(text, again, &error)) {
        std::fprintf(stderr, "Written, but unreadable: %s\n", error.c_str());
        std::abort();
    }
    const std::string same = engine::ToJson(again);
    const auto [was, is] = std::ranges::mismatch(text, same);
    if (was != text.end() || is != same.end()) {
        const size_t place = std::max<size_t>(was - text.begin(), 60) - 60;
        std::fprintf(stderr, "Written: %s\nAgain:   %s\n", text.substr(place, 120).c_str(),
                     same.substr(place, 120).c_str());
        std::abort();
    }
    return 0;
}
