#include "source_folder.h"

std::filesystem::path SourceFolder()
{
    return COBALTLINE_SOURCE;
}
