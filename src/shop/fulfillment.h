#pragma once

namespace shop {

class BundleManager;
class IAPManager;

/// Teaches the shop what each product brings.
void AddFulfillers(IAPManager& shop, BundleManager& bundles);

} // namespace shop
