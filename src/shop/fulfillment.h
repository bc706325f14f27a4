#pragma once

namespace shop {

class BundleManager;
class IAPManager;

/// Teaches the shop what its own products bring. The season and the wheel add theirs.
void AddFulfillers(IAPManager& shop, BundleManager& bundles);

} // namespace shop
