#pragma once

#include "engine/data/fields.h"
#include "engine/routine/routine.h"
#include "foundation/data/enum.h"
#include "foundation/format/number_format.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

/// Gives the text of a table by its name; throws std::out_of_range for a name it doesn't hold.
class IDatabaseAssetCollection {
public:
    virtual ~IDatabaseAssetCollection() = default;
    virtual std::string Get(std::string_view databaseName) const = 0;
};

/// A table of cells: one row a line, cells parted by commas, no quoting. Empty lines don't count.
class CSV {
public:
    static CSV Read(std::string_view text, std::string name = "table");
    /// A file below assets/, without its extension.
    static CSV ReadFromResources(std::string_view resourcesPath);
    static CSV ReadFromPath(std::string_view path, const IDatabaseAssetCollection& collection);

    const std::string& Name() const { return name; }
    int RowCount() const { return static_cast<int>(rows.size()); }

    /// Nothing when the row or the cell isn't there. Throws a FormatError when the cell is no number,
    /// std::out_of_range when it is too large for T, std::invalid_argument when it names no member of T.
    template <class T>
    std::optional<T> GetValue(int row, int column) const
    {
        const std::string* cell = Cell(row, column);
        return cell ? std::optional<T>(Convert<T>(*cell)) : std::nullopt;
    }
    const std::vector<std::vector<std::string>>& Rows() const { return rows; }
    std::string ToString() const;

private:
    const std::string* Cell(int row, int column) const;
    static std::int64_t ParseInteger(std::string_view text, std::int64_t lowest, std::int64_t highest);
    [[noreturn]] static void FailEnum(std::string_view text);

    template <class T>
    static T Convert(const std::string& cell)
    {
        if constexpr (std::is_same_v<T, std::string>) {
            return cell;
        } else if constexpr (std::is_enum_v<T>) {
            T value{};
            const auto first = cell.find_first_not_of(" \t");
            const auto length = cell.find_last_not_of(" \t") + 1 - first;
            if (first == std::string::npos ||
                !TryParseEnum(std::string_view(cell).substr(first, length), value)) {
                FailEnum(cell);
            }
            return value;
        } else if constexpr (std::is_floating_point_v<T>) {
            return static_cast<T>(ParseDouble(cell));
        } else if constexpr (std::is_integral_v<T>) {
            return static_cast<T>(
                ParseInteger(cell, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
        } else {
            T value{};
            if (!ParseText(std::string_view(cell), value)) {
                throw FormatError("\"" + cell + "\" can't be read");
            }
            return value;
        }
    }

    std::string name;
    std::vector<std::vector<std::string>> rows;
};

/// Turns a table into records. Its first two rows are headings. A record names its columns once:
///
///     static void Columns(auto& self, auto& column) { column(0, self.level); column(2, self.cost); }
///
/// A cell that is no number is logged and leaves the record's own default; a missing cell gives zero.
namespace CSVParser {

namespace detail {
/// Throws when there are no two rows of headings.
void CheckHeadings(const CSV& csv);
void LogFailure(const CSV& csv, int row, int column, std::string_view type);
template <class T>
constexpr std::string_view TypeName()
{
    if constexpr (std::is_floating_point_v<T>) {
        return sizeof(T) == sizeof(float) ? "float" : "double";
    } else if constexpr (std::is_integral_v<T>) {
        return sizeof(T) == 1 ? "byte" : sizeof(T) == 2 ? "short" : sizeof(T) == 4 ? "int" : "long";
    } else {
        return "value";
    }
}
} // namespace detail

template <class Record>
std::vector<Record> Parse(const CSV& csv)
{
    detail::CheckHeadings(csv);
    std::vector<Record> records(static_cast<std::size_t>(csv.RowCount() - 2));
    for (int row = 2; row < csv.RowCount(); ++row) {
        auto fill = [&](int column, auto& field) {
            using Field = std::remove_cvref_t<decltype(field)>;
            try {
                field = csv.GetValue<Field>(row, column).value_or(Field{});
            } catch (const FormatError&) {
                detail::LogFailure(csv, row, column, detail::TypeName<Field>());
            }
        };
        Record::Columns(records[static_cast<std::size_t>(row - 2)], fill);
    }
    return records;
}
template <class Record>
std::vector<Record> Parse(std::string_view rawCSV)
{
    return Parse<Record>(CSV::Read(rawCSV));
}
template <class Record>
std::vector<Record> ParseFromResources(std::string_view resourcesPath)
{
    return Parse<Record>(CSV::ReadFromResources(resourcesPath));
}
template <class Record>
std::vector<Record> ParseFromPath(std::string_view filePath, const IDatabaseAssetCollection& collection)
{
    return Parse<Record>(CSV::ReadFromPath(filePath, collection));
}

} // namespace CSVParser

} // namespace foundation
