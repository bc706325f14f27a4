#define DOCTEST_CONFIG_IMPLEMENT_WITH_MAIN
#include <doctest/doctest.h>

// The graphics driver keeps some memory when it is unloaded.
extern "C" const char*
__lsan_default_suppressions() // NOLINT(bugprone-reserved-identifier): the leak checker's
{
    return "leak:<unknown module>";
}
