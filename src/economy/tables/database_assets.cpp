#include "economy/tables/database_assets.h"

#include "engine/data/file.h"

#include <fmt/format.h>

#include <stdexcept>

namespace economy {

DatabaseAssetCollection::DatabaseAssetCollection(Reader theReader) : reader(std::move(theReader)) {}

const DatabaseAssetCollection& DatabaseAssetCollection::Instance()
{
    static const DatabaseAssetCollection collection(engine::ReadAsset);
    return collection;
}

std::string DatabaseAssetCollection::Get(std::string_view name) const
{
    for (const auto& path : {fmt::format("balance/{}.csv", name), fmt::format("databases/{}.json", name)}) {
        if (auto text = reader(path)) {
            return std::move(*text);
        }
    }
    throw std::out_of_range(fmt::format("there is no table or database \"{}\"", name));
}

void DatabaseAssetCollection::Fail(std::string_view name, std::string_view error)
{
    throw std::runtime_error(fmt::format("Failed to load \"{}\": {}", name, error));
}

} // namespace economy
