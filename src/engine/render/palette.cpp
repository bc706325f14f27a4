#include "engine/render/palette.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <map>
#include <string>

namespace engine {

namespace {

struct Looks {
    std::map<std::string, int, std::less<>> rows;
    int rowCount = 1;
    static void Describe(auto& self, auto& fields)
    {
        fields("rows", self.rows);
        fields("rowCount", self.rowCount);
    }
};

const Looks& AllLooks()
{
    static const Looks looks = [] {
        Looks read;
        std::string error;
        if (!FromJson(ReadAsset("models/palette.json").value_or(""), read, &error)) {
            Log::Error("[Palette] the looks can't be read: {}", error);
        }
        return read;
    }();
    return looks;
}

} // namespace

int Palette::Row(std::string_view look)
{
    const auto found = AllLooks().rows.find(look);
    if (found == AllLooks().rows.end()) {
        Log::Error("[Palette] there is no look named \"{}\"", look);
        return 0;
    }
    return found->second;
}

int Palette::RowCount()
{
    return AllLooks().rowCount;
}

} // namespace engine
