#pragma once

#include "services/ads/ad_network.h"

namespace services {

/// Stands in where no network can be reached: its sponsors are shops of the game's own world, and a card
/// tells of them for as long as an ad would take.
class SponsorNetwork final : public IAdNetwork {
public:
    using Closed = std::function<void(bool watchedToTheEnd)>;
    /// Shows a card; set by the screen that does.
    std::function<void(Closed)> show;

    std::string Name() const override { return "Sponsors"; }
    void Start(std::function<void(bool servesAds)> done) override { done(true); }
    void Load(const std::string& unit, Loaded done) override;
};

} // namespace services
