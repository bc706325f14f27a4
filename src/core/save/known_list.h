#pragma once

#include "engine/data/json.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace core {

/// A list whose strangers nobody sees: entries that this version doesn't know stay in the save, behind the
/// others, until a version comes that does.
template <class T>
class KnownList : public std::vector<T> {
public:
    using std::vector<T>::vector;
    using std::vector<T>::operator=;

    /// Called once the list has been read; see CheckRanges.
    template <class IsKnown>
    void HideStrangers(IsKnown&& isKnown)
    {
        const auto first = std::stable_partition(this->begin(), this->end(), isKnown);
        strangers.insert(strangers.end(), std::move_iterator(first), std::move_iterator(this->end()));
        this->erase(first, this->end());
    }
    const std::vector<T>& Strangers() const { return strangers; }

private:
    std::vector<T> strangers;
};

} // namespace core

template <class T>
struct engine::JsonFormat<core::KnownList<T>> {
    static void Write(JsonWriter& writer, const core::KnownList<T>& list)
    {
        writer.BeginList();
        for (const auto* part : {static_cast<const std::vector<T>*>(&list), &list.Strangers()}) {
            for (const T& entry : *part) {
                WriteJson(writer, entry);
            }
        }
        writer.EndList();
    }
    static void Read(const JsonValue& json, core::KnownList<T>& list)
    {
        list = {};
        ReadJson<std::vector<T>>(json, list);
    }
};
