// Checks of the settings that name products for real money against the catalogue, settings/InAppPurchases.json.
#pragma once

#include "content/kind.h"

struct BundleOfferConfiguration;
struct IAPConfiguration;
struct MiniStoreConfiguration;

void CheckRecord(Item& item, const IAPConfiguration& settings);  // and the catalogue itself
void CheckRecord(Item& item, const BundleOfferConfiguration& settings);
void CheckRecord(Item& item, const MiniStoreConfiguration& settings);
