#include "core/save/custom_properties.h"

#include <algorithm>

namespace core {

void CustomProperties::Remove(std::string_view key)
{
    const auto found = std::ranges::find(keys, key);
    if (found == keys.end()) {
        return;
    }
    values.erase(values.begin() + (found - keys.begin()));
    keys.erase(found);
}

void CustomProperties::Clear()
{
    keys.clear();
    values.clear();
}

void CustomProperties::AfterRead()
{
    const size_t count = std::min(keys.size(), values.size());
    keys.resize(count);
    values.resize(count);
}

const std::string* CustomProperties::Find(std::string_view key) const
{
    const auto found = std::ranges::find(keys, key);
    return found == keys.end() ? nullptr : &values[found - keys.begin()];
}

void CustomProperties::Store(std::string_view key, std::string text)
{
    const auto found = std::ranges::find(keys, key);
    if (found != keys.end()) {
        values[found - keys.begin()] = std::move(text);
    } else {
        keys.emplace_back(key);
        values.push_back(std::move(text));
    }
}

} // namespace core
