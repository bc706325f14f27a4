#pragma once

#include "temporary_folder.h"

#include <string>
#include <vector>

/// What the game has answered to one command.
struct Answer {
    bool ok = false;
    std::string error;
    std::string text;
    bool usable = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("ok", self.ok);
        fields("error", self.error);
        fields("text", self.text);
        fields("usable", self.usable);
    }
};

/// A player of the real game, who starts on an empty device and goes on where he left.
class Playing {
public:
    /// Starts the game, gives these commands of control mode and closes it. The answer to the last one.
    Answer Play(const std::vector<std::string>& commands) const;

private:
    TemporaryFolder device;
};
