// SDL asks for functions by their names, to learn what the chip can do beyond the standard. WebGL offers nothing
// that the game could use; to answer would take a table of all that there is, a good part of the page's script.
void* emscripten_GetProcAddress(const char* name)
{
    (void)name;
    return 0;
}
