#pragma once

#include <string>
#include <vector>

/// An error in the game's log fails the test that is running. Whoever causes one on purpose says so
/// beforehand: while this lives, errors that contain one of the texts are expected, and each text must have
/// come by its end.
class ExpectedErrors {
public:
    ExpectedErrors(std::initializer_list<std::string> texts);
    ~ExpectedErrors();
    ExpectedErrors(const ExpectedErrors&) = delete;
    ExpectedErrors& operator=(const ExpectedErrors&) = delete;

protected:
    struct Text {
        std::string part;
        bool hasCome;
    };
    std::vector<Text> texts;
    friend struct ErrorListener;
};

/// The same for errors that come or don't, such as those of a part that the test leaves out.
class ToleratedErrors : ExpectedErrors {
public:
    ToleratedErrors(std::initializer_list<std::string> parts);
};
