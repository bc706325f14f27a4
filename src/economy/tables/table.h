#pragma once

#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "foundation/data/csv.h"

#include <string_view>
#include <vector>

namespace economy {

/// One record for each row of a balance table. Throws when the table is missing or doesn't fit the record.
template <class Record>
std::vector<Record> LoadTable(const DatabaseAssetCollection& assets, std::string_view name)
{
    try {
        return foundation::CSVParser::ParseFromPath<Record>(name, assets);
    } catch (const std::exception& error) {
        engine::Log::Error("Failed to load CSV at: {} {}", name, error.what());
        throw;
    }
}

} // namespace economy
