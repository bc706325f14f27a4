#include "economy/items/drop_table.h"

#include "foundation/text/string_extensions.h"

namespace economy {

bool DropTable::HoldsSuperWorkers() const
{
    return foundation::StartsWithAnyCase(tableId, SuperWorkerTable);
}

PrizeDrawSettings DropTableContainerData::SettingsForAmount(int amount) const
{
    const Entry* best = nullptr;
    for (const Entry& entry : entries) {
        if (entry.cardsMax >= amount && (!best || entry.cardsMax < best->cardsMax)) {
            best = &entry;
        }
    }
    const Entry entry = best ? *best : entries.empty() ? Entry{0, 0, 1, 1} : entries.back();
    return {std::string(DropTable::SuperWorkerTable), entry.varietyMin, entry.varietyMax};
}

} // namespace economy
