#pragma once

#include <compare>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

namespace foundation {

/// A version of the application, such as 1.48.0. Compares by its three numbers; keeps the text it was made
/// from, which is all that is stored.
class SemanticVersion {
public:
    static const SemanticVersion ZeroVersion;

    SemanticVersion() = default;
    /// An empty text gives the zero version. A fourth part may follow if it doesn't start with a
    /// digit: 1.2.3.beta. Throws std::invalid_argument for any other text.
    explicit SemanticVersion(std::string_view text);
    SemanticVersion(int major, int minor, int patch);

    int Major() const { return numbers.major; }
    int Minor() const { return numbers.minor; }
    int Patch() const { return numbers.patch; }
    const std::string& VersionText() const { return versionText; }

    SemanticVersion Parse() const { return SemanticVersion(versionText); }
    std::string ToString() const;

    friend bool operator==(const SemanticVersion& a, const SemanticVersion& b)
    {
        return a.numbers == b.numbers;
    }
    friend auto operator<=>(const SemanticVersion& a, const SemanticVersion& b)
    {
        return a.numbers <=> b.numbers;
    }

    static void Describe(auto& self, auto& fields) { fields("versionText", self.versionText); }
    void AfterRead()
    {
        const SemanticVersion read = std::exchange(*this, {}); // a text that throws leaves no trace
        *this = read.Parse();
    }

private:
    struct Numbers {
        int major = 0;
        int minor = 0;
        int patch = 0;
        friend auto operator<=>(const Numbers&, const Numbers&) = default;
    };

    std::string versionText = "0.0.0";
    Numbers numbers;
};

inline const SemanticVersion SemanticVersion::ZeroVersion{};

} // namespace foundation

template <>
struct std::hash<foundation::SemanticVersion> {
    std::size_t operator()(const foundation::SemanticVersion& version) const noexcept
    {
        return (static_cast<std::size_t>(version.Major()) * 1'000'003 + version.Minor()) * 1'000'003 +
               version.Patch();
    }
};
