#pragma once

#include "engine/data/json.h"

#include <functional>
#include <iosfwd>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The words of a command after its name. Quotes keep words together.
class Arguments {
public:
    explicit Arguments(std::string_view line);

    std::size_t Count() const { return words.size(); }
    /// These throw an error for people when the argument is missing or of another kind.
    const std::string& Text(std::size_t index) const;
    double Number(std::size_t index) const;
    bool IsNumber(std::size_t index) const;
    /// Everything from that argument on, as it was typed.
    std::string Rest(std::size_t index) const;

private:
    std::vector<std::string> words;
};

/// Control mode: reads commands, one a line, and answers each with one line of JSON. A command that throws is
/// answered with its error, and the next one is read.
class Control {
public:
    /// Writes its answer's fields into the object that is open already.
    using Command = std::function<void(const Arguments&, JsonWriter&)>;

    void Add(const std::string& name, const std::string& usage, Command command);
    std::string Answer(const std::string& line) const;

private:
    struct Entry {
        std::string usage;
        Command command;
    };
    std::map<std::string, Entry> commands;
};

} // namespace engine
