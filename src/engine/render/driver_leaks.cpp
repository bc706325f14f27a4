#if __has_feature(address_sanitizer)

/// The graphics driver keeps some memory when it is unloaded.
extern "C" const char*
__lsan_default_suppressions(); // NOLINT(bugprone-reserved-identifier): the leak checker's
extern "C" const char* __lsan_default_suppressions() // NOLINT(bugprone-reserved-identifier)
{
    return "leak:<unknown module>";
}

#endif
