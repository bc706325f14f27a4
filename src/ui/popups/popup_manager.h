#pragma once

#include <functional>
#include <string>

namespace engine {
class Object;
}

/// Popups for one message, from anywhere in the game. They share a layer of their own, which takes the order
/// of the latest.
namespace ui::PopupManager {

using Action = std::function<void()>;

struct Answer {
    std::string text;
    Action action = {};
};

// Usual orders.
inline constexpr int AboveMap = 11;
inline constexpr int AboveEverything = 50; // the guide and the stages too

/// Goes with the next touch beside it.
void DisplayDialog(const std::string& title, const std::string& body, int sortingOrder,
                   const Action& onClose = {});
/// Waits for its one button, whatever else is tapped or closed. A picture is shown large, in rays of light.
void DisplayAlert(const std::string& title, const std::string& body, const Action& onConfirm,
                  const std::string& confirmText, int sortingOrder, const std::string& picture = {});
void DisplayConfirmation(const std::string& title, const std::string& body, const Answer& confirm,
                         const Answer& cancel, int sortingOrder);
/// A gift that has to be taken.
engine::Object& DisplayRewardedModal(const std::string& title, const std::string& body,
                                     const std::string& reward, const std::string& picture, int sortingOrder,
                                     const Action& onClose);

} // namespace ui::PopupManager
