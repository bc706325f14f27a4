#include "economy/tables/table.h"

#include <fmt/format.h>

#include <sstream>
#include <stdexcept>

namespace economy {

std::vector<std::vector<std::string>> ReadCells(const std::string& text)
{
    constexpr int Headings = 2;
    std::vector<std::vector<std::string>> rows;
    std::istringstream lines(text);
    int count = 0;
    for (std::string line; std::getline(lines, line);) {
        line.erase(line.find_last_not_of(" \t\r") + 1);
        if (line.empty() || count++ < Headings)
            continue;
        std::istringstream cells(line);
        auto& row = rows.emplace_back();
        for (std::string cell; std::getline(cells, cell, ',');)
            row.push_back(cell);
    }
    if (count < Headings)
        throw std::runtime_error("a table needs its two lines of heading");
    return rows;
}

void FailCell(std::string_view table, std::size_t row, std::string_view column, std::string_view cell)
{
    throw std::runtime_error(
        fmt::format("Failed to load \"{}\": \"{}\" doesn't fit row {} of {}", table, cell, row, column));
}

} // namespace economy
