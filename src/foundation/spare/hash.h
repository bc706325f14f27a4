#pragma once

#include "engine/data/crypto.h"
#include "engine/data/json.h"

#include <string>

namespace foundation {

/// A short mark that changes with the content of a record. The algorithm turns bytes into bytes.
template <class T, class Algorithm>
std::string ComputeHash(const T& value, Algorithm algorithm)
{
    return engine::EncodeBase64(algorithm(engine::ToJson(value)));
}
template <class T>
std::string GetMD5Hash(const T& value)
{
    return ComputeHash(value, engine::Md5);
}

} // namespace foundation
