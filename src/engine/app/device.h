#pragma once

#include <string>

namespace engine {

/// A random identifier of this installation. It lies beside the preferences, not in them, and so outlives
/// them.
const std::string& DeviceId();
/// Another run begins: it is read again, since the folder may hold another one by now.
void ForgetDeviceId();

/// What the maker calls the device, such as "ThinkPad X1"; "Computer" where nothing tells.
std::string DeviceModel();
/// Of the screen's dots, so many lie on an inch; 0 where nothing tells.
float ScreenDpi();
/// The operating system's name and version.
std::string SystemDescription();

} // namespace engine
