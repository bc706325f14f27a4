#pragma once

#include <functional>
#include <memory>
#include <string>

namespace services {

/// A network that serves ads, as a phone's own library reaches it: the one class that a new phone needs. It
/// calls back on the main thread.
class IAdNetwork {
public:
    virtual ~IAdNetwork() = default;

    /// What becomes of an ad on the screen.
    struct Showing {
        std::function<void()> opened;
        std::function<void()> earned; ///< the reward, before the ad closes
        std::function<void()> closed;
        std::function<void(const std::string& error)> failed; ///< in place of all others
        std::function<void(double value, const std::string& currency)> paid;
    };
    class Ad {
    public:
        virtual ~Ad() = default;
        /// Who serves it behind the network.
        virtual std::string Server() const = 0;
        virtual void Show(Showing tell) = 0;
    };
    /// Without an ad, the error says why.
    using Loaded = std::function<void(std::unique_ptr<Ad> ad, const std::string& error)>;

    virtual std::string Name() const = 0;
    /// Asks the player for his consent where he has to be asked. Always calls back: with false when no ads
    /// can be served. Then it is called again when the device comes online.
    virtual void Start(std::function<void(bool servesAds)> done) = 0;
    virtual void Load(const std::string& unit, Loaded done) = 0;

    /// Whether the player may change his mind about his consent, and where he does it.
    virtual bool HasPrivacySettings() const { return false; }
    virtual void ShowPrivacySettings() {}
};

} // namespace services
