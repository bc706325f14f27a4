#pragma once

#include "engine/scene/object.h"

namespace engine {

/// Whether it is the other object or stands anywhere below it. None is nowhere.
inline bool IsWithin(const Object* object, const Object& above)
{
    while (object && object != &above) {
        object = object->Parent();
    }
    return object != nullptr;
}

} // namespace engine
