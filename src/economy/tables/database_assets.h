#pragma once

#include "engine/data/json.h"
#include "foundation/data/csv.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace economy {

/// The balance tables (balance/NAME.csv) and databases (databases/NAME.json) by name. The game's own ship
/// with it; a season brings a collection of its own.
class DatabaseAssetCollection : public foundation::IDatabaseAssetCollection {
public:
    using Reader = std::function<std::optional<std::string>(std::string_view path)>;

    explicit DatabaseAssetCollection(Reader reader);

    static const DatabaseAssetCollection& Instance();

    /// The whole text. Throws std::out_of_range when there is no such asset.
    std::string Get(std::string_view name) const override;

    /// Throws std::runtime_error when the text is no such record.
    template <class T>
    T FromJson(std::string_view name) const
    {
        T record;
        std::string error;
        if (!engine::FromJson(Get(name), record, &error)) {
            Fail(name, error);
        }
        return record;
    }

private:
    [[noreturn]] static void Fail(std::string_view name, std::string_view error);

    Reader reader;
};

/// The database that a record type names in T::Path, read when it is first asked for and kept for the run.
template <class T>
const T& JsonDatabase()
{
    static const T database = DatabaseAssetCollection::Instance().FromJson<T>(T::Path);
    return database;
}

} // namespace economy
