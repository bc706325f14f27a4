#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace engine {

/// What the system shows beside the game, also while that is in the background.
class Notifications {
public:
    virtual ~Notifications() = default;

    /// Gives the notification's id, or none when it couldn't be shown.
    virtual std::optional<std::uint32_t> Show(const std::string& title, const std::string& text) = 0;
    virtual void Withdraw(std::uint32_t id) = 0;
    /// One that the player has tapped since the last question, or none.
    virtual std::optional<std::uint32_t> NextTapped() = 0;
};

/// Whether the player can be told anything once the game is out of his sight, now or by who asks for its
/// list.
bool CanNotify();

/// The desktop's; none where it has no session bus.
std::unique_ptr<Notifications> DesktopNotifications(const std::string& application);

} // namespace engine
