#include "playing.h"

#include "engine/data/json.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

Answer Playing::Play(const std::vector<std::string>& commands) const
{
    const std::filesystem::path script = device.path / "script";
    const std::filesystem::path answers = device.path / "answers";
    std::ofstream(script) << [&] {
        std::string lines;
        for (const std::string& command : commands) {
            lines += command + "\n";
        }
        return lines;
    }();
    // The game lies beside its tests.
    const std::string game = std::filesystem::canonical("/proc/self/exe").replace_filename("cobaltline");
    const std::string line = "'" + game + "' --control --headless --data '" +
                             (device.path / "data").string() + "' <'" + script.string() + "' >'" +
                             answers.string() + "' 2>/dev/null";
    REQUIRE(std::system(line.c_str()) == 0);

    std::ifstream told(answers);
    Answer last;
    for (const std::string& command : commands) {
        std::string answer;
        REQUIRE(std::getline(told, answer));
        REQUIRE(engine::FromJson(answer, last));
        INFO(command, ": ", last.error);
        CHECK((last.ok || &command == &commands.back()));
    }
    return last;
}
