/*
 * Checks that a dictionary survives being written as parallel lists of keys and values, and what
 * damaged lists give.
 */
#include "foundation/spare/serializable.h"

#include <doctest/doctest.h>

#include <string>

using engine::FromJson;
using engine::ToJson;
using foundation::SerializableDictionary;

TEST_CASE("a dictionary is stored as two lists")
{
    const SerializableDictionary<std::string, int> friends{{"a", 1}, {"b", 2}};
    CHECK(ToJson(friends) == R"({"keys":["a","b"],"values":[1,2]})");
    SerializableDictionary<std::string, int> read;
    REQUIRE(FromJson(ToJson(friends), read));
    CHECK(read == friends);
    REQUIRE(FromJson(R"({"keys":["a","a","b"],"values":[1,2]})", read));
    // Pairs are read up to the shorter list: a is 1, then 2, and b has no value. The earlier
    // content is gone.
    CHECK(read.size() == 1);
    CHECK(read.at("a") == 2);
}
