#define DOCTEST_CONFIG_IMPLEMENT // by itself, since readable.h comes first
#define DOCTEST_CONFIG_IMPLEMENT_WITH_MAIN
#include <doctest/doctest.h>
