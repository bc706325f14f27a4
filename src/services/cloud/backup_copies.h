#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

namespace services {

/// Copies of the running save from moments that would hurt to lose, on their way to the server: one for each
/// occasion.
class BackupCopies {
public:
    struct Copy {
        std::string occasion;
        std::string player;
        std::shared_ptr<const std::string> text; ///< of the save file; none until that is next written
        int tries = 0;
    };

    /// Takes the place of the last one of that occasion.
    void Add(const std::string& occasion, const std::string& player);
    /// The save has been written: this is what those are of that have been added since.
    void Fill(const std::shared_ptr<const std::string>& text);
    bool HasNext() const { return !copies.empty() && copies.front().text; }
    /// The one to be sent now. None in place of one that was sent too often: what the server doesn't take
    /// mustn't hold up the save.
    std::optional<Copy> Next();
    void Remove(const Copy& sent);

private:
    std::deque<Copy> copies;
};

} // namespace services
