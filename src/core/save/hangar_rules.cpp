#include "core/save/hangar_rules.h"

namespace core {

HangarRules& Rules()
{
    static HangarRules rules;
    return rules;
}

} // namespace core
