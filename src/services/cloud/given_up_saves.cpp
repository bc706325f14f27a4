/*
 * Keeps given-up saves in a list in memory, with a file on the disk for each. The constructor
 * rebuilds the list from the file names, Add puts a save in both places, and Next hands out the
 * first one of a player. Remove and SetAside deal with the file first and then let Forget drop the
 * entry.
 */
#include "services/cloud/given_up_saves.h"

#include "core/save/game_save_file.h"
#include "core/save/persistence_file_manager.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

namespace files = core::PersistenceFileManager;

namespace services {

namespace {

constexpr std::string_view Beginning = "GivenUp_";
constexpr std::string_view Ending = ".json";

std::string FileOf(const std::string& player, const std::string& name)
{
    // The constructor takes this apart again at the first '_' after the beginning, so the player
    // must not contain one, while the name may: "GivenUp_ab12_ConflictDiscard_250309140507.json"
    // gives "ab12" and "ConflictDiscard_250309140507".
    return fmt::format("{}{}_{}{}", Beginning, player, name, Ending);
}

std::string NameOf(engine::DateTime time)
{
    // Two digits for each part, the year first, make the order of the names that of the times
    // within a century.
    return fmt::format("ConflictDiscard_{:02}{:02}{:02}{:02}{:02}{:02}", time.Year() % 100, time.Month(),
                       time.Day(), time.Hour(), time.Minute(), time.Second());
}

} // namespace

GivenUpSaves::GivenUpSaves()
{
    // With an error code, a folder that can't be opened gives an empty loop instead of an
    // exception.
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(files::GetFullPath(""), missing)) {
        const std::string file = entry.path().filename();
        const std::size_t end = file.find('_', Beginning.size());
        if (!file.starts_with(Beginning) || !file.ends_with(Ending) || end == std::string::npos) {
            continue;
        }
        try {
            // A text that can't be had makes value() throw, so this file is left out of the list
            // and the loop goes on with the others.
            saves.push_back({.player = file.substr(Beginning.size(), end - Beginning.size()),
                             .name = file.substr(end + 1, file.size() - Ending.size() - end - 1),
                             .text = std::make_shared<const std::string>(files::ReadText(file).value())});
        } catch (const std::exception& error) {
            engine::Log::Error("[Cloud] {} can't be read: {}", file, error.what());
        }
    }
    // A directory is listed in no particular order; Next relies on the oldest coming first.
    std::ranges::sort(saves, {}, &Save::name);
}

void GivenUpSaves::Add(const std::string& player, const core::GameSaveFile& save)
{
    engine::DateTime time = engine::UtcNow();
    // Names are unique across all players: a second save within one second takes the next free
    // second.
    while (std::ranges::count(saves, NameOf(time), &Save::name) > 0) {
        time = time.AddSeconds(1);
    }
    const Save& added = saves.emplace_back(
        Save{player, NameOf(time), std::make_shared<const std::string>(engine::ToJson(save))});
    files::WriteAllText(FileOf(added.player, added.name), *added.text);
}

const GivenUpSaves::Save* GivenUpSaves::Next(const std::string& player) const
{
    const auto next = std::ranges::find(saves, player, &Save::player);
    return next != saves.end() ? &*next : nullptr;
}

void GivenUpSaves::Remove(const Save& arrived)
{
    // The last one also stays here: the server may yet have to start again from an earlier copy of its data.
    const std::string file = FileOf(arrived.player, arrived.name);
    // Copied before it is deleted, so that the text is on the disk at each moment.
    files::Copy(file, "ActiveSave.json.givenUp", true);
    files::Delete(file);
    Forget(arrived);
}

void GivenUpSaves::SetAside(const Save& damaged)
{
    files::SetAside(FileOf(damaged.player, damaged.name), "damaged");
    Forget(damaged);
}

void GivenUpSaves::Forget(const Save& gone)
{
    // The pointer is copied into the lambda because `gone` may itself be an element of the list,
    // which moves while it is erased. Pointers are compared, not texts, so another save with equal
    // content stays.
    std::erase_if(saves, [text = gone.text](const Save& save) { return save.text == text; });
}

} // namespace services
