#include "engine/data/json.h"

#include <doctest/doctest.h>

#include <cmath>
#include <deque>
#include <map>
#include <vector>

using namespace engine;

namespace {

enum class Mood { Calm, Busy = 3 };

struct Base {
    int first = 7;
    static void Describe(auto& self, auto& fields) { fields("First", self.first); }
};

struct Sample : Base {
    int64_t ticks = 0;
    double amount = 1.5;
    float share = 0.1f;
    Mood mood = Mood::Busy;
    bool open = true;
    std::string title;
    std::vector<Base> parts;
    std::map<std::string, int> counts;
    std::optional<Base> extra;
    int sum = 0; // not stored

    static void Describe(auto& self, auto& fields)
    {
        Base::Describe(self, fields);
        fields("ticks", self.ticks);
        fields("amount", self.amount);
        fields("share", self.share);
        fields("mood", self.mood);
        fields("open", self.open);
        fields("title", self.title);
        fields("parts", self.parts);
        fields("counts", self.counts);
        fields("extra", self.extra);
    }
    void BeforeWrite() { counts["written"] = 1; }
    void AfterRead()
    {
        if (parts.size() > 3) {
            throw std::runtime_error("too many parts");
        }
        for (const Base& part : parts) {
            sum += part.first;
        }
    }
};

struct Holder {
    std::vector<std::shared_ptr<Base>> all = {std::make_shared<Base>(), nullptr};
    static void Describe(auto& self, auto& fields) { fields("all", self.all); }
};

struct Endless {
    std::deque<Endless> inner;
    static void Describe(auto& self, auto& fields) { fields("i", self.inner); }
};

} // namespace

TEST_CASE("a record is written compactly, in the declared order, with its defaults")
{
    CHECK(ToJson(Sample{}) ==
          R"({"First":7,"ticks":0,"amount":1.5,"share":0.1,"mood":3,"open":true,"title":"",)"
          R"("parts":[],"counts":{"written":1}})");
}

TEST_CASE("what is written reads back equal")
{
    Sample sample;
    sample.ticks = std::numeric_limits<int64_t>::min() + 1;
    sample.title = "a \"quoted\"\n\t\x01 line \xF0\x9F\x9A\x80";
    sample.parts = {{1}, {2}};
    sample.extra = Base{5};
    for (double amount :
         {0.1, 1e300 / 3, 5e-324, -0.0, 4611686018427387905.0, double(INFINITY), -double(INFINITY)}) {
        sample.amount = amount;
        sample.share = static_cast<float>(amount);
        Sample read;
        std::string error;
        REQUIRE_MESSAGE(FromJson(ToJson(sample), read, &error), error);
        CHECK(read.amount == amount);
        CHECK(read.share == sample.share);
        CHECK(read.ticks == sample.ticks);
        CHECK(read.title == sample.title);
        CHECK(read.extra->first == 5);
        CHECK(read.sum == 3);
    }
}

TEST_CASE("reading is generous with keys and strict with values")
{
    Sample read;
    REQUIRE(FromJson(R"({"new":[{"x":[1]}],"share":2,"parts":[{}],"title":null,"First":1.0,"amount":NaN})",
                     read));
    CHECK(read.first == 1);
    CHECK(read.share == 2);
    CHECK(read.amount == 0);
    CHECK(read.parts.at(0).first == 7);
    CHECK(read.mood == Mood::Busy);

    const std::string deep(500'000, '[');
    std::string many;
    for (int i = 0; i < 3'000'000; ++i) {
        many += "1,";
    }
    std::string nested = "{}";
    for (int i = 0; i < 1000; ++i) {
        nested = R"({"i":[)" + nested + "]}";
    }
    struct {
        std::string text;
        const char* says;
    } const bad[] = {
        {"", "empty"},
        {R"({"First":1)", "at byte 10"},
        {R"({"First":1} x)", "at byte 12"},
        {R"({"First":2147483648})", "the document.First: 2147483648 is out of range"},
        {R"({"ticks":9223372036854775808})", "the document.ticks: 9223372036854775808 is out of range"},
        {R"({"ticks":"5"})", "the document.ticks: expected a number"},
        {R"({"parts":[{},{"First":0.5}]})", "the document.parts[1].First: expected a whole number"},
        {R"({"title":5})", "the document.title: expected a text"},
        {R"({"parts":{}})", "the document.parts: expected a list"},
        {R"({"amount":1e999})", "at byte"},
        {R"({"parts":[{},{},{},{}]})", "too many parts"},
        {"[]", "the document: expected an object"},
        {R"({"new":)" + deep, "nested too deeply"},
        {R"({"new":[)" + many + "1]}", "holds too much"},
    };
    for (const auto& [text, says] : bad) {
        CAPTURE(text.substr(0, 40));
        std::string error;
        read.first = 42;
        CHECK_FALSE(FromJson(text, read, &error));
        CHECK_MESSAGE(error.find(says) != std::string::npos, error);
        CHECK(read.first == 42);
    }
    Endless endless;
    CHECK_FALSE(FromJson(nested, endless));
}

TEST_CASE("records held by pointer look like others, and a clone has its own")
{
    const Holder holder;
    CHECK(ToJson(holder) == R"({"all":[{"First":7},{"First":7}]})");
    const Holder copy = Clone(holder);
    copy.all[0]->first = 1;
    copy.all[1]->first = 2;
    CHECK(holder.all[0]->first == 7);
    Holder read;
    REQUIRE(FromJson(R"({"all":[null]})", read));
    CHECK(read.all.at(0)->first == 7);
}
