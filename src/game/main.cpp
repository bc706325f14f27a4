#include "engine/app/application.h"

#include <cstdio>
#include <exception>

int main(int count, char** words)
{
    try {
        engine::Application application("Cobaltline", engine::Options::Parse({words + 1, words + count}));
        return application.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "cobaltline: %s\n", error.what());
        return 2;
    }
}
