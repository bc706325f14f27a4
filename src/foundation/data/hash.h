#pragma once

#include "engine/data/crypto.h"
#include "engine/data/json.h"

#include <string>

namespace foundation {

/// A short mark that changes with the content of a record.
template <class T>
std::string GetMD5Hash(const T& value)
{
    return engine::EncodeBase64(engine::Md5(engine::ToJson(value)));
}

} // namespace foundation
