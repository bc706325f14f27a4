#pragma once

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/data/values.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace services {

/// Gives the remote text of a key; nothing when nobody set it remotely.
using RemoteValues = std::function<std::optional<std::string>(std::string_view key)>;

/// One tuning value that can change without a release. They all report to one list when they are made.
class RemoteConfigObjectBase {
public:
    const std::string& Key() const { return key; }
    virtual std::string DefaultText() const = 0;

    /// Lets every value take its remote text, or its default again when it has none any more. Main thread
    /// only, so that none changes in the middle of a frame.
    static void RefreshAll(const RemoteValues& values);
    /// The game ends: whatever runs next in this process begins with the defaults.
    static void EndRun();
    static const std::vector<RemoteConfigObjectBase*>& All() { return List(); }

protected:
    explicit RemoteConfigObjectBase(std::string key);
    ~RemoteConfigObjectBase();
    RemoteConfigObjectBase(const RemoteConfigObjectBase&) = delete;
    RemoteConfigObjectBase& operator=(const RemoteConfigObjectBase&) = delete;

    virtual void Take(std::string_view text) = 0;
    virtual void Withdraw() = 0;
    virtual void ForgetRead() = 0;

private:
    static std::vector<RemoteConfigObjectBase*>& List();

    std::string key;
};

enum class RemoteRefresh { Always, UntilFirstRead };

/// Holds the default until a remote text arrives that can be read as a T. Numbers, booleans and texts stand
/// as they are, records as JSON.
template <class T>
class RemoteConfigObject final : public RemoteConfigObjectBase {
public:
    explicit RemoteConfigObject(std::string itsKey, T itsDefault = {},
                                RemoteRefresh whenToRefresh = RemoteRefresh::Always)
        : RemoteConfigObjectBase(std::move(itsKey)),
          defaultValue(std::move(itsDefault)),
          value(defaultValue),
          refresh(whenToRefresh)
    {
    }

    const T& Value() const
    {
        wasRead = true;
        return value;
    }
    /// For developers and tests.
    void SetValue(T newValue)
    {
        value = std::move(newValue);
        isRemote = false;
    }
    void Reset() { SetValue(defaultValue); }

    std::string DefaultText() const override
    {
        if constexpr (std::is_same_v<T, std::string>) {
            return defaultValue;
        } else {
            return engine::ToJson(defaultValue);
        }
    }

private:
    void Take(std::string_view text) override
    {
        if (text.empty() || IsSettled()) {
            return;
        }
        T taken{};
        // A number that can't be an amount would go on into prices and goals, and from there into the save.
        if (Parse(text, taken) && engine::IsSound(taken)) {
            value = std::move(taken);
            isRemote = true;
        } else {
            engine::Log::Error("[Remote config] {} stays as it is: it can't be \"{}\"", Key(), text);
        }
    }

    void Withdraw() override
    {
        if (isRemote && !IsSettled()) {
            Reset();
        }
    }
    void ForgetRead() override { wasRead = false; }
    bool IsSettled() const { return refresh == RemoteRefresh::UntilFirstRead && wasRead; }

    static bool Parse(std::string_view text, T& result)
    {
        if constexpr (std::is_same_v<T, bool>) {
            std::string lower(text);
            for (char& c : lower) {
                c |= 0x20;
            }
            return engine::ParseText(lower, result);
        } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
            return engine::ParseText(text, result);
        } else {
            return engine::FromJson(text, result);
        }
    }

    T defaultValue;
    T value;
    RemoteRefresh refresh;
    bool isRemote = false;
    mutable bool wasRead = false;
};

} // namespace services
