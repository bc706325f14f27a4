/*
 * Loads one season from its folder of assets and keeps its tables, its tracks of prizes and its
 * look. The constructor checks the name, reads the tracks through the season's own tables and
 * collects the payload pictures from them; the other methods only search or filter those tracks.
 */
#include "progression/seasons/season_content.h"

#include "engine/data/file.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

namespace progression {

namespace {

struct Season {
    std::vector<SeasonTrack> hangars;

    static void Describe(auto& self, auto& fields) { fields("hangars", self.hangars); }
};

/// It comes from outside, and becomes a path.
const std::string& CheckName(const std::string& name)
{
    // Takes unsigned char because std::isalnum() is undefined for negative values. A dot or a
    // slash fails, so "../x" throws.
    const auto isPlain = [](unsigned char letter) {
        return letter < 128 && (std::isalnum(letter) || letter == '_' || letter == '-');
    };
    if (name.empty() || !std::ranges::all_of(name, isPlain)) {
        throw std::runtime_error("\"" + name + "\" is no season's name");
    }
    return name;
}

} // namespace

SeasonContent::SeasonContent(const std::string& name)
    : tables([folder = "seasons/" + CheckName(name) + "/"](std::string_view path) {
          return engine::ReadAsset(folder + std::string(path));
      })
{
    try {
        tracks = tables.FromJson<Season>("Season").hangars;
    } catch (const std::out_of_range& error) {
        // std::out_of_range isn't a std::runtime_error, which the header promises, so it is thrown
        // anew as one.
        throw std::runtime_error(error.what());
    }
    look.name = name;
    for (const SeasonTrack& track : tracks) {
        look.payloads.push_back(track.payload);
    }
}

const SeasonTrack* SeasonContent::Track(core::HangarId hangar) const
{
    const auto found = std::ranges::find(tracks, hangar.ToString(), &SeasonTrack::hangarId);
    return found != tracks.end() ? &*found : nullptr;
}

std::vector<core::GenericRewardModel> SeasonContent::StoreFrontPrizes() const
{
    std::vector<core::GenericRewardModel> prizes;
    for (const SeasonTrack& track : tracks) {
        std::ranges::copy_if(track.passTier, std::back_inserter(prizes), &PassPrize::storeFrontPrize);
    }
    return prizes;
}

} // namespace progression
