#include "engine/app/control.h"
#include "engine/app/options.h"

#include <doctest/doctest.h>

#include <stdexcept>

using namespace engine;

TEST_CASE("Control mode answers every line, whatever it holds")
{
    Control control;
    control.Add("add", "A B", [](const Arguments& words, JsonWriter& answer) {
        answer.Key("sum");
        answer.Double(words.Number(0) + words.Number(1));
    });
    control.Add("say", "TEXT", [](const Arguments& words, JsonWriter& answer) {
        answer.Key("text");
        answer.Text(words.Text(0));
    });
    const std::pair<const char*, const char*> cases[] = {
        {"add 1.5 2", R"({"ok":true,"sum":3.5})"},
        {"  add 1 -2 ", R"({"ok":true,"sum":-1})"},
        {"say \"two  words\" more", R"({"ok":true,"text":"two  words"})"},
        {"add 1", R"({"ok":false,"error":"an argument is missing"})"},
        {"add 1 x", R"({"ok":false,"error":"\"x\" is no number"})"},
        {"add 1 inf", R"({"ok":false,"error":"\"inf\" is no number"})"},
        {"sub", R"({"ok":false,"error":"there is no command \"sub\"; help lists them"})"},
        {"help", R"({"ok":true,"commands":["add A B","say TEXT"]})"},
    };
    for (const auto& [line, answer] : cases) {
        CHECK(control.Answer(line) == answer);
    }
}

TEST_CASE("The command line is taken as a whole or refused with a reason")
{
    const Options options = Options::Parse(
        {"--control", "--size", "270x480", "--covered", "20,9", "--seed", "7", "--cloud", "there"},
        {"--cloud="});
    CHECK(options.control);
    CHECK(options.width == 270);
    CHECK(options.coveredTop == 20);
    CHECK(options.coveredBottom == 9);
    CHECK(options.seed == 7u);
    CHECK(options.own.at("cloud") == "there");
    for (const std::vector<std::string>& wrong : {std::vector<std::string>{"--size", "big"},
                                                  {"--size", "1x1"},
                                                  {"--covered", "20,"},
                                                  {"--seed"},
                                                  {"--seed", "-1"},
                                                  {"--nonsense"}}) {
        CHECK_THROWS_AS(Options::Parse(wrong), std::invalid_argument);
    }
}
