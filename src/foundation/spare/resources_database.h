#pragma once

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/spare/type_name.h"

#include <optional>
#include <string>

namespace foundation {

/// Data that ships with the game, one file for each type, read at its first use:
///
///     struct CurrencyDatabase : ResourcesDatabase<CurrencyDatabase> { … Describe … };
template <class T>
class ResourcesDatabase {
public:
    static std::string ResourcesPath() { return "databases/" + std::string(TypeName<T>()) + ".json"; }

    /// Nothing when the file is missing or can't be read; the next access tries again.
    static const T* Instance()
    {
        static std::optional<T> instance;
        if (!instance) {
            T loaded;
            std::string problem = "the file is missing";
            const auto text = engine::ReadAsset(ResourcesPath());
            if (text && engine::FromJson(*text, loaded, &problem)) {
                instance = std::move(loaded);
            } else {
                engine::Log::Error("[Databases] {}: {}", ResourcesPath(), problem);
            }
        }
        return instance ? &*instance : nullptr;
    }
};

} // namespace foundation
