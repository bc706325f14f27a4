/*
 * Writes the notes that go up with a save and reads them back from a copy on the server. For
 * starts from the copy the save was last known as, takes over its left journeys through
 * LeftBefore, and leaves a mark when the state it replaces is older than the known one.
 * IsBroughtBack later holds that mark against the time of another known copy.
 */
#include "services/cloud/copy_notes.h"

#include "engine/app/device.h"

#include <charconv>
#include <cstdint>

namespace services::CopyNotes {

namespace {

constexpr std::size_t MostLeft = 8;
/// When the state was there before the server lost it, in ticks.
constexpr const char* BroughtBackKey = "BroughtBack";

} // namespace

Journey JourneyOf(const core::GameSaveMetadata& copy)
{
    return Journey::FromText(copy.GetCustomData(JourneyKey));
}

std::vector<std::string> LeftBefore(const core::GameSaveMetadata& copy)
{
    // A copy from another device puts its own journey first and its older ones follow. If it
    // already has 8 of those, the last is dropped, as 1 + 7 reach MostLeft.
    std::vector<std::string> left;
    if (copy.hasValue && copy.DeviceId() != engine::DeviceId()) {
        left.push_back(copy.GetCustomData(JourneyKey));
    }
    for (std::size_t i = 0; i < copy.customDataKeys.size() && left.size() < MostLeft; ++i) {
        if (copy.customDataKeys[i] == LeftKey) {
            left.push_back(copy.customDataValues[i]);
        }
    }
    return left;
}

bool IsBroughtBack(const core::GameSaveMetadata& copy, const core::GameSaveMetadata& known)
{
    const auto date = copy.TryGetCustomData(BroughtBackKey);
    std::int64_t ticks = 0;
    return date && std::from_chars(date->data(), date->data() + date->size(), ticks).ec == std::errc() &&
           ticks <= known.updatedTime.Ticks();
}

Backend::Keys For(const Journey& journey, const std::string& upload, const core::GameSaveMetadata& known,
                  engine::DateTime replaced)
{
    Backend::Keys keys{{core::GameSaveMetadata::DeviceIdKey, engine::DeviceId()},
                       {UploadKey, upload},
                       {JourneyKey, journey.ToText()}};
    for (std::string& left : LeftBefore(known)) {
        keys.emplace_back(LeftKey, std::move(left));
    }
    if (known.hasValue && !journey.HasGoneOnFrom(JourneyOf(known))) {
        // With a known time of 900 and a replaced one of 700, the mark is 900. Later uploads that
        // replace just what they know hand 900 on, until the journey has gone on.
        if (replaced < known.updatedTime) {
            keys.emplace_back(BroughtBackKey, std::to_string(known.updatedTime.Ticks()));
        } else if (const auto before = known.TryGetCustomData(BroughtBackKey);
                   before && replaced == known.updatedTime) {
            keys.emplace_back(BroughtBackKey, *before);
        }
    }
    return keys;
}

} // namespace services::CopyNotes
