#include "foundation/data/csv.h"

#include "engine/base/log.h"
#include "engine/data/file.h"

#include <charconv>
#include <utility>

namespace foundation {

namespace {

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const auto first = text.find_first_not_of(blanks);
    return first == std::string_view::npos ? std::string_view()
                                           : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

/// Calls take(part) for each part between the marks, empty ones included.
template <class Take>
void Split(std::string_view text, char mark, Take take)
{
    for (;;) {
        const auto end = text.find(mark);
        take(text.substr(0, end));
        if (end == std::string_view::npos) {
            return;
        }
        text.remove_prefix(end + 1);
    }
}

} // namespace

CSV CSV::Read(std::string_view text, std::string name)
{
    CSV csv;
    csv.name = std::move(name);
    Split(text, '\n', [&csv](std::string_view line) {
        line = Trim(line);
        if (!line.empty()) {
            auto& row = csv.rows.emplace_back();
            Split(line, ',', [&row](std::string_view cell) { row.emplace_back(cell); });
        }
    });
    return csv;
}

CSV CSV::ReadFromResources(std::string_view resourcesPath)
{
    const std::string path = std::string(resourcesPath) + ".csv";
    const auto text = engine::ReadAsset(path);
    if (!text) {
        throw std::out_of_range("there is no table " + path);
    }
    return Read(*text, std::string(resourcesPath));
}

CSV CSV::ReadFromPath(std::string_view path, const IDatabaseAssetCollection& collection)
{
    return Read(collection.Get(path), std::string(path));
}

std::string CSV::ToString() const
{
    std::string text;
    for (const auto& row : rows) {
        for (const std::string& cell : row) {
            text += cell + ',';
        }
    }
    return text;
}

const std::string* CSV::Cell(int row, int column) const
{
    if (row < 0 || column < 0) {
        throw std::out_of_range(name + " has no cell " + std::to_string(row) + ", " + std::to_string(column));
    }
    if (row >= RowCount() || static_cast<std::size_t>(column) >= rows[static_cast<std::size_t>(row)].size()) {
        return nullptr;
    }
    return &rows[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)];
}

std::int64_t CSV::ParseInteger(std::string_view text, std::int64_t lowest, std::int64_t highest)
{
    std::string_view digits = Trim(text);
    if (digits.starts_with('+')) {
        digits.remove_prefix(1);
    }
    std::int64_t value = 0;
    const char* end = digits.data() + digits.size();
    const auto [stop, error] = std::from_chars(digits.data(), end, value);
    if (stop != end || (error != std::errc() && error != std::errc::result_out_of_range)) {
        throw FormatError("\"" + std::string(text) + "\" is no whole number");
    }
    if (error != std::errc() || value < lowest || value > highest) {
        throw std::out_of_range(std::string(text) + " is too large or too small");
    }
    return value;
}

void CSV::FailEnum(std::string_view text)
{
    throw std::invalid_argument("\"" + std::string(text) + "\" names no member");
}

namespace CSVParser::detail {

void CheckHeadings(const CSV& csv)
{
    if (csv.RowCount() < 2) {
        throw std::invalid_argument(csv.Name() + " lacks its two rows of headings");
    }
}

void LogFailure(const CSV& csv, int row, int column, std::string_view type)
{
    engine::Log::Error("Failed to parse {} to {} ({}, row {}, column {})",
                       csv.GetValue<std::string>(row, column).value_or(""), type, csv.Name(), row, column);
}

} // namespace CSVParser::detail

} // namespace foundation
