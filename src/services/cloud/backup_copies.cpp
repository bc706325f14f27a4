#include "services/cloud/backup_copies.h"

namespace services {

namespace {

constexpr std::size_t MostCopies = 8; // that wait for a connection
constexpr int TriesForCopy = 4;

} // namespace

void BackupCopies::Add(const std::string& occasion, const std::string& player)
{
    std::erase_if(copies, [&](const Copy& copy) { return copy.occasion == occasion; });
    if (copies.size() < MostCopies) {
        copies.push_back({occasion, player, nullptr});
    }
}

void BackupCopies::Fill(const std::shared_ptr<const std::string>& text)
{
    for (Copy& copy : copies) {
        if (!copy.text) {
            copy.text = text;
        }
    }
}

std::optional<BackupCopies::Copy> BackupCopies::Next()
{
    if (++copies.front().tries > TriesForCopy) {
        copies.pop_front();
        return std::nullopt;
    }
    return copies.front();
}

void BackupCopies::Remove(const Copy& sent)
{
    std::erase_if(copies,
                  [&](const Copy& copy) { return copy.occasion == sent.occasion && copy.text == sent.text; });
}

} // namespace services
