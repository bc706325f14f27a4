#pragma once

#include <doctest/doctest.h>

#include <string>

// What a failed check shows of names, amounts, places and versions: their words, where it had only an address
// or {?}. Every test is compiled with it.

template <>
struct doctest::StringMaker<const char*> {
    static String convert(const char* text) { return text; }
};

template <class T>
    requires requires(const T& value) { std::string(value.ToString()); }
struct doctest::StringMaker<T> {
    static String convert(const T& value) { return value.ToString().c_str(); }
};
