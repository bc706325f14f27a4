#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "foundation/data/enum.h"
#include "foundation/number/number.h"

#include <fmt/format.h>

#include <concepts>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace services {

/// One value of an event, as the text that is sent.
struct EventParameter {
    std::string_view name;
    std::string value;

    EventParameter(std::string_view itsName, std::string_view text) : name(itsName), value(text) {}
    EventParameter(std::string_view itsName, const char* text)
        : EventParameter(itsName, std::string_view(text))
    {
    }
    EventParameter(std::string_view itsName, const std::string& text)
        : EventParameter(itsName, std::string_view(text))
    {
    }
    EventParameter(std::string_view itsName, bool is) : EventParameter(itsName, is ? "True" : "False") {}
    template <typename T>
        requires std::is_arithmetic_v<T>
    EventParameter(std::string_view itsName, T number) : name(itsName), value(fmt::format("{}", number))
    {
    }
    template <typename T>
        requires std::is_enum_v<T>
    EventParameter(std::string_view itsName, T member) : name(itsName), value(foundation::EnumName(member))
    {
        if (value.empty()) {
            value = fmt::format("{}", static_cast<int>(member));
        }
    }
    EventParameter(std::string_view itsName, core::HangarId hangar) : name(itsName), value(hangar.ToString())
    {
    }
    EventParameter(std::string_view itsName, const foundation::Number& amount)
        : name(itsName), value(amount.ToNiceString(true, "0.00"))
    {
    }
};

using Parameters = std::vector<EventParameter>;

struct AnalyticsEvent {
    std::string name;
    engine::DateTime time; // UTC
    Parameters parameters;
};

/// The one sender of analytics events.
class AnalyticsManager {
public:
    static AnalyticsManager& Instance();

    /// The events' destinations, each of which gets every event, on the main thread. The player's data folder
    /// is always among them.
    engine::Event<const AnalyticsEvent&> OnSend;

    /// False while an old save is brought up to date: what happens then isn't the player's doing.
    bool CanSendEvents() const;
    /// Builds and sends an event. A fault on the way is logged and costs only the event.
    void SendSafeEvent(const std::function<void()>& build);
    /// Adds who plays which version.
    void SendEvent(std::string_view name, Parameters parameters = {});
    /// Reports an error that was survived.
    void LogException(const std::string& message, std::string_view place, std::string_view comment = {});

private:
    AnalyticsManager();
};

/// Sends an event of its parts. One that lacks what it tells about, such as a hangar, is left out.
void Send(
    std::string_view name, const std::function<Parameters()>& build = [] { return Parameters(); });

} // namespace services
