/*
 * Offers an ad without asking any server: Load answers before it returns, with a new ad whose Show
 * hands a card to the screen's callback and passes the outcome back to the caller.
 */
#include "services/ads/sponsor_network.h"

#include <utility>

namespace services {

namespace {

class SponsorAd final : public IAdNetwork::Ad {
public:
    explicit SponsorAd(const SponsorNetwork& from) : network(from) {}

    std::string Server() const override { return "Sponsors"; }
    void Show(IAdNetwork::Showing tell) override
    {
        if (!network.show) {
            tell.failed("no screen shows it");
            return;
        }
        // Must come before tell is moved into the callback below.
        tell.opened();
        network.show([tell = std::move(tell)](bool watchedToTheEnd) {
            if (watchedToTheEnd) {
                tell.earned();
            }
            tell.closed();
        });
    }

private:
    const SponsorNetwork& network;
};

} // namespace

void SponsorNetwork::Load(const std::string&, Loaded done)
{
    done(std::make_unique<SponsorAd>(*this), {});
}

} // namespace services
