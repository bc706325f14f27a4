#pragma once

#include <memory>
#include <string>
#include <vector>

namespace core {
struct GameSaveFile;
}

namespace services {

/// Saves that the player has given up for another. Each stays on this device until the server has it, however
/// often the game starts until then.
class GivenUpSaves {
public:
    struct Save {
        std::string player; ///< whose it is
        std::string name;   ///< of its copy on the server
        std::shared_ptr<const std::string> text;
    };

    /// Finds those of earlier runs.
    GivenUpSaves();

    void Add(const std::string& player, const core::GameSaveFile& save);
    /// The oldest of that player's, or none.
    const Save* Next(const std::string& player) const;
    void Remove(const Save& arrived);
    /// One that nobody can read isn't asked for again, but stays on the disk.
    void SetAside(const Save& damaged);

private:
    void Forget(const Save& gone);

    std::vector<Save> saves;
};

} // namespace services
