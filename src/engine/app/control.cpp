/*
 * Splits a typed line into words and turns it into one JSON object. Answer reads the line twice:
 * once for the command's name, then what follows the name, so that a command finds its own
 * arguments from index 0. A missing argument, an unknown name and an exception from the command
 * itself all reach the same catch, which answers with the error.
 */
#include "engine/app/control.h"

#include <fmt/format.h>

#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace engine {

Arguments::Arguments(std::string_view line)
{
    // `open` means that the last word still grows. A quote opens a word even if nothing follows,
    // so `""` is an empty word, and `a"b c"d` is the single word `ab cd`. A quote that isn't
    // closed reaches to the end of the line.
    bool quoted = false;
    bool open = false;
    for (const char letter : line) {
        if (letter == '"') {
            quoted = !quoted;
            if (!open) {
                words.emplace_back();
                open = true;
            }
        } else if (!quoted && (letter == ' ' || letter == '\t' || letter == '\r')) {
            open = false;
        } else {
            if (!open) {
                words.emplace_back();
                open = true;
            }
            words.back() += letter;
        }
    }
}

const std::string& Arguments::Text(std::size_t index) const
{
    if (index >= words.size()) {
        throw std::invalid_argument("an argument is missing");
    }
    return words[index];
}

double Arguments::Number(std::size_t index) const
{
    const std::string& text = Text(index);
    if (!IsNumber(index)) {
        throw std::invalid_argument(fmt::format("\"{}\" is no number", text));
    }
    return std::strtod(text.c_str(), nullptr);
}

bool Arguments::IsNumber(std::size_t index) const
{
    // An empty word has to be refused here: strtod would stop at its end at once, which looks like
    // success below.
    if (index >= words.size() || words[index].empty()) {
        return false;
    }
    char* end = nullptr;
    const double value = std::strtod(words[index].c_str(), &end);
    // The whole word has to be used up, so `12px` is no number; nor are `inf`, `nan` and `1e999`.
    return *end == '\0' && std::isfinite(value);
}

std::string Arguments::Rest(std::size_t index) const
{
    // Words are joined by single spaces, so a path with such spaces needs no quotes.
    std::string rest = Text(index);
    for (std::size_t i = index + 1; i < words.size(); ++i) {
        rest += ' ' + words[i];
    }
    return rest;
}

void Control::Add(const std::string& name, const std::string& usage, Command command)
{
    // A name that is added again replaces the earlier command.
    commands[name] = {usage, std::move(command)};
}

std::string Control::Answer(const std::string& line) const
{
    std::string error;
    try {
        const Arguments words(line);
        // An empty line has no word 0, so it throws and is answered as an error.
        const std::string& name = words.Text(0);
        // Comes before the search, so a command added as "help" is never reached.
        if (name == "help") {
            JsonWriter answer;
            answer.BeginObject();
            answer.Key("ok");
            answer.Bool(true);
            answer.Key("commands");
            answer.BeginList();
            for (const auto& [known, entry] : commands) {
                answer.Text(entry.usage.empty() ? known : known + " " + entry.usage);
            }
            answer.EndList();
            answer.EndObject();
            return answer.Take();
        }
        const auto found = commands.find(name);
        if (found == commands.end()) {
            throw std::invalid_argument(fmt::format("there is no command \"{}\"; help lists them", name));
        }
        JsonWriter answer;
        answer.BeginObject();
        answer.Key("ok");
        answer.Bool(true);
        // For `tap 10 20` the command is given ` 10 20`, so its word 0 is 10.
        found->second.command(Arguments(std::string_view(line).substr(line.find(name) + name.size())),
                              answer);
        answer.EndObject();
        return answer.Take();
    } catch (const std::exception& thrown) {
        error = thrown.what();
    }
    // A fresh writer, because the one above may hold half an answer when the command threw.
    JsonWriter answer;
    answer.BeginObject();
    answer.Key("ok");
    answer.Bool(false);
    answer.Key("error");
    answer.Text(error);
    answer.EndObject();
    return answer.Take();
}

} // namespace engine
