#pragma once

#include "economy/tables/database_assets.h"
#include "engine/data/fields.h"
#include "foundation/enum_names.h"

#include <charconv>
#include <string>
#include <string_view>
#include <vector>

namespace economy {

// The data rows of a table as cells, without its two lines of heading.
std::vector<std::vector<std::string>> ReadCells(const std::string& text);

[[noreturn]] void FailCell(std::string_view table, std::size_t row, std::string_view column,
                           std::string_view cell);

template <class T>
bool ReadCell(std::string_view cell, T& value)
{
    if constexpr (std::is_same_v<T, std::string>) {
        value = cell;
        return true;
    } else if constexpr (std::is_enum_v<T>) {
        if (const auto named = foundation::EnumValue<T>(cell)) {
            value = *named;
            return true;
        }
        int number = 0;
        const bool isMember = ReadCell(cell, number) && !foundation::EnumName(static_cast<T>(number)).empty();
        value = static_cast<T>(number);
        return isMember;
    } else {
        const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), value);
        return error == std::errc() && end == cell.data() + cell.size();
    }
}

// One record for each row; its fields are the columns, in that order. A cell that doesn't fit its field stops
// the load: zero would be a free upgrade.
template <class T>
std::vector<T> LoadTable(const DatabaseAssetCollection& assets, std::string_view name)
{
    std::vector<T> records;
    for (const auto& cells : ReadCells(assets.Get(name))) {
        std::size_t column = 0;
        engine::ForEachField(records.emplace_back(), [&](std::string_view field, auto& value) {
            if (column < cells.size() && !ReadCell(cells[column], value))
                FailCell(name, records.size(), field, cells[column]);
            ++column;
        });
    }
    return records;
}

} // namespace economy
