/*
 * Checks the shipped texts themselves. One case compares each language with the first in the list,
 * so that no term is missing, empty or without its placeholders. The other searches the source and
 * asset folders for anything that looks like a term and asks for its English text. Together they
 * carry a term used in code through to all languages.
 */
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/text/localization.h"
#include "source_folder.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <set>
#include <string>

namespace {

using Texts = std::map<std::string, std::string>;

// A missing or unreadable file ends the case at once, with the parser's message, as there would be
// nothing to compare.
Texts Load(const std::string& language)
{
    Texts texts;
    std::string error;
    const auto json = engine::ReadAsset("texts/" + language + ".json");
    REQUIRE(json);
    REQUIRE_MESSAGE(engine::FromJson(*json, texts, &error), error);
    return texts;
}

// Collects the character after each opening brace: "{0} of {1}" gives 0 and 1. Being a set, it
// lets a translation reorder or repeat placeholders, but not lose or add one.
std::set<char> Placeholders(const std::string& text)
{
    std::set<char> found;
    for (std::size_t at = text.find('{'); at != std::string::npos; at = text.find('{', at + 1)) {
        // A brace at the very end of a text makes at() throw.
        found.insert(text.at(at + 1));
    }
    return found;
}

/// Everything of the form Main/some_name. What ends in '_' is completed by code.
std::set<std::string> TermsIn(const std::string& text)
{
    std::set<std::string> terms;
    for (const std::string section : {"Main/", "Generic/"}) {
        for (std::size_t at = text.find(section); at != std::string::npos; at = text.find(section, at + 1)) {
            // Takes an unsigned char because isalnum is undefined for negative values, which bytes
            // of UTF-8 can be.
            const auto isPart = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '.'; };
            // The term ends at the first character that cannot belong to one, such as the closing
            // quote in code.
            const auto end = std::find_if_not(text.begin() + static_cast<std::ptrdiff_t>(at + section.size()),
                                              text.end(), isPart);
            const std::string term(text.begin() + static_cast<std::ptrdiff_t>(at), end);
            // A section without a name after it is no term either.
            if (term != section && !term.ends_with('_')) {
                terms.insert(term);
            }
        }
    }
    return terms;
}

} // namespace

TEST_CASE("every language has every text, with the same placeholders")
{
    const auto& languages = foundation::Localization::Languages();
    const Texts first = Load(languages.front().code);
    for (const auto& language : languages) {
        const Texts texts = Load(language.code);
        // The same number of terms, together with each of the first language's being present,
        // means that there are no extra ones.
        CHECK(texts.size() == first.size());
        for (const auto& [term, text] : first) {
            CAPTURE(language.code);
            CAPTURE(term);
            // Stops here when the term is missing, as the at() calls below would throw.
            REQUIRE(texts.contains(term));
            CHECK_FALSE(texts.at(term).empty());
            CHECK(Placeholders(texts.at(term)) == Placeholders(text));
        }
    }
}

TEST_CASE("every term in code, templates and data has a text")
{
    const Texts texts = Load("en");
    const std::filesystem::path root = SourceFolder();
    for (const char* folder : {"src", "assets"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
            const std::string extension = entry.path().extension().string();
            const bool isText = extension == ".h" || extension == ".cpp" || extension == ".csv" ||
                                extension == ".json" || extension == ".xml";
            // The texts folder holds the translations themselves, which are not uses of a term.
            if (!isText || entry.path().parent_path().filename() == "texts") {
                continue;
            }
            // TermsIn returns a set, so a term used often in one file is reported once for it.
            for (const std::string& term : TermsIn(*engine::ReadFile(entry.path()))) {
                CHECK_MESSAGE(texts.contains(term), entry.path().string() << " names " << term);
            }
        }
    }
}
