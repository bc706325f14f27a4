#pragma once

#include <string>
#include <string_view>

namespace ui {

/// Where the product can be reached. What is empty doesn't exist yet, and nobody is sent there.
struct ProductLinks {
    static constexpr std::string_view Path = "ProductLinks";

    std::string supportAddress;
    std::string privacyPolicy;
    std::string terms;
    std::string reviews;    ///< where players rate the game
    std::string server;     ///< keeps the players' saves
    std::string partnerKey; ///< for who measures what advertising brings
    std::string partnerSecret;

    static const ProductLinks& Get();

    static void Describe(auto& self, auto& fields)
    {
        fields("supportAddress", self.supportAddress);
        fields("privacyPolicy", self.privacyPolicy);
        fields("terms", self.terms);
        fields("reviews", self.reviews);
        fields("server", self.server);
        fields("partnerKey", self.partnerKey);
        fields("partnerSecret", self.partnerSecret);
    }
};

/// A mail to the support that says what it will ask for anyway; the player writes above it.
std::string FeedbackMail(const std::string& address);

} // namespace ui
