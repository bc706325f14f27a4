/*
 * Tells what machine this is. The identifier is cached together with the path it came from, so a
 * change of data folder makes the next call look it up again; the other answers are asked of the
 * system each time, with a fallback where it gives none.
 */
#include "engine/app/device.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/new_id.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <fstream>

namespace engine {

namespace {

std::filesystem::path knownFile;
std::string knownId;

std::string FindDeviceId(const std::filesystem::path& file)
{
    try {
        Files().Wait();
        if (const auto stored = ReadFile(file); stored && !stored->empty()) {
            return *stored;
        }
    } catch (const std::exception& error) {
        Log::Error("[Device] {}", error.what());
    }
    // A missing, empty or unreadable file ends here alike. The caller gets the new identifier at
    // once, while the write goes through the queue.
    std::string id = NewId();
    Files().Write(file, id);
    return id;
}

} // namespace

const std::string& DeviceId()
{
    if (knownId.empty() || knownFile != DataFolder() / "device-id") {
        knownFile = DataFolder() / "device-id";
        knownId = FindDeviceId(knownFile);
    }
    return knownId;
}

void ForgetDeviceId()
{
    knownId.clear();
}

std::string DeviceModel()
{
    std::ifstream file("/sys/devices/virtual/dmi/id/product_name");
    std::string name;
    return std::getline(file, name) && !name.empty() ? name : "Computer";
}

float ScreenDpi()
{
    float dpi = 0;
    return SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 ? dpi : 0;
}

std::string SystemDescription()
{
    utsname system{};
    return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "unknown";
}

} // namespace engine
