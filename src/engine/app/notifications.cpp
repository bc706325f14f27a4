/*
 * Speaks to the desktop's notification service over a private connection to the D-Bus session bus.
 * `DesktopNotifications` opens and registers the connection, then hands it to a `SessionBus`,
 * which owns it from there on. Showing blocks until the reply comes, since the id is in it;
 * withdrawing waits for no reply. Taps arrive as signals and are read only when the caller polls
 * for them.
 */
#include "engine/app/notifications.h"

#include "engine/base/log.h"

#include <dbus/dbus.h>
#include <unistd.h>

#include <cstdlib>

namespace engine {

namespace {

constexpr const char* Service = "org.freedesktop.Notifications";
constexpr const char* Place = "/org/freedesktop/Notifications";
constexpr const char* Signals = "type='signal',interface='org.freedesktop.Notifications'";
constexpr int Patience = 500; // milliseconds

struct Free {
    void operator()(DBusMessage* message) const { dbus_message_unref(message); }
    void operator()(DBusConnection* connection) const
    {
        // A private connection must be closed before its last reference goes; dropping the
        // reference alone doesn't close it.
        dbus_connection_close(connection);
        dbus_connection_unref(connection);
    }
};
using Message = std::unique_ptr<DBusMessage, Free>;

class SessionBus final : public Notifications {
public:
    SessionBus(DBusConnection* opened, std::string name) : connection(opened), application(std::move(name))
    {
        // Registering on the bus makes libdbus end the process when the connection breaks. The
        // game has to outlive its desktop's bus.
        dbus_connection_set_exit_on_disconnect(opened, FALSE);
        // Without this match the bus wouldn't pass on the signals that `NextTapped` looks for.
        // With no error to fill in, the call doesn't wait for an answer.
        dbus_bus_add_match(opened, Signals, nullptr);
    }

    std::optional<std::uint32_t> Show(const std::string& title, const std::string& text) override
    {
        const Message call = Call("Notify");
        DBusMessageIter arguments;
        dbus_message_iter_init_append(call.get(), &arguments);
        // The service takes arguments by position and type, so the order of the appends below is
        // fixed. Zero here means a new notification, and zero as the timeout means that it never
        // expires.
        const dbus_uint32_t replaces = 0;
        const dbus_int32_t untilItIsRead = 0;
        Add(arguments, application);
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_UINT32, &replaces);
        Add(arguments, ""); // icon
        Add(arguments, title);
        Add(arguments, text);
        DBusMessageIter list;
        dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, "s", &list);
        // Actions come in pairs, a key and then its label.
        Add(list, "default"); // a tap anywhere on it
        Add(list, application);
        dbus_message_iter_close_container(&arguments, &list);
        // The dictionary of hints is empty but can't be left out, as it is part of the signature.
        dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, "{sv}", &list);
        dbus_message_iter_close_container(&arguments, &list);
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &untilItIsRead);

        DBusError error = DBUS_ERROR_INIT;
        const Message answer(
            dbus_connection_send_with_reply_and_block(connection.get(), call.get(), Patience, &error));
        dbus_uint32_t id = 0;
        if (answer && dbus_message_get_args(answer.get(), &error, DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID)) {
            return id;
        }
        Log::Warning("[Notifications] \"{}\" can't be shown: {}", title, error.message);
        dbus_error_free(&error);
        return std::nullopt;
    }

    void Withdraw(std::uint32_t id) override
    {
        const Message call = Call("CloseNotification");
        dbus_message_append_args(call.get(), DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID);
        dbus_connection_send(connection.get(), call.get(), nullptr);
        // Sending only queues the message; the flush gets it out even if nothing else uses the
        // connection soon.
        dbus_connection_flush(connection.get());
    }

    std::optional<std::uint32_t> NextTapped() override
    {
        // A timeout of 0 takes what has already arrived and doesn't hold up the frame.
        dbus_connection_read_write(connection.get(), 0);
        // Other signals are dropped on the way. After a tap the rest stays queued for the next
        // call, so several taps come out one by one.
        while (const Message message{dbus_connection_pop_message(connection.get())}) {
            dbus_uint32_t id = 0;
            if (dbus_message_is_signal(message.get(), Service, "ActionInvoked") &&
                dbus_message_get_args(message.get(), nullptr, DBUS_TYPE_UINT32, &id, DBUS_TYPE_INVALID)) {
                return id;
            }
        }
        return std::nullopt;
    }

private:
    static Message Call(const char* method)
    {
        return Message(dbus_message_new_method_call(Service, Place, Service, method));
    }
    static void Add(DBusMessageIter& arguments, const std::string& text)
    {
        const char* letters = text.c_str();
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, &letters);
    }

    std::unique_ptr<DBusConnection, Free> connection;
    std::string application;
};

} // namespace

bool CanNotify()
{
    return true;
}

std::unique_ptr<Notifications> DesktopNotifications(const std::string& application)
{
    // Timers of cron aren't told the address.
    const char* const told = std::getenv("DBUS_SESSION_BUS_ADDRESS");
    // For user 1000 this is unix:path=/run/user/1000/bus.
    const std::string address = told ? told : "unix:path=/run/user/" + std::to_string(getuid()) + "/bus";
    std::unique_ptr<DBusConnection, Free> connection(dbus_connection_open_private(address.c_str(), nullptr));
    if (!connection || !dbus_bus_register(connection.get(), nullptr)) {
        return nullptr;
    }
    return std::make_unique<SessionBus>(connection.release(), application);
}

} // namespace engine
