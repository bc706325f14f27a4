#pragma once

#include <filesystem>

/// The folder of the project, for what tests compare with and for the pictures that they leave.
std::filesystem::path SourceFolder();
