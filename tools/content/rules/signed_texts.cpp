// Settings of the game: content/configuration/Currencies.json becomes the signed text "Currencies". Where the
// game has a record for them, every field is checked against it.
#include "content/rules/signed_texts.h"

#include <algorithm>
#include <set>

#include "career/feature_car_database.h"
#include "cars/currency_data.h"
#include "content/rules/products.h"
#include "data/ad_configuration.h"
#include "data/legal_database.h"
#include "data/multiplayer_configuration.h"
#include "data/season_prize_metadata.h"
#include "economy/iap_configuration.h"
#include "economy/rp_bonus_database.h"
#include "economy/special_offers_database.h"
#include "engine/base/text.h"
#include "offers/agent_deals_database.h"
#include "offers/event_offers.h"
#include "offers/mini_store_database.h"
#include "online/seasons/season_configuration.h"
#include "online/seasons/season_event_metadata.h"
#include "platform/signed_text.h"
#include "platform/signing.h"

void SignedTexts::Write(Item& item, const std::string& name, const std::string& body) {
  const Signing signing(item.Read("settings/signing.json"));
  item.Write("data/signed/" + ToLower(name) + ".json", SignedText::Write(body, signing));
}

namespace {

// The game asks for these as it starts. The career and the cars make the others.
constexpr const char* kNeeded[] = {"AdConfiguration",
                                   "AgentDealsConfiguration",
                                   "BundleOfferConfiguration",
                                   "Currencies",
                                   "FeatureCars",
                                   "IAPConfiguration",
                                   "KillSwitchConfiguration",
                                   "LegalConfiguration",
                                   "MiniStoreConfiguration",
                                   "Multiplayer",
                                   "Prizes",
                                   "RPBonusConfiguration",
                                   "RevenueTracking",
                                   "Seasons",
                                   "SpecialOffers"};

// Written as the game's record writes it: floats keep all their digits.
template <class T>
std::string ReadThrough(Item& item, const JsonValue& json) {
  T record;
  ReadAs(json, record, item.Problems());
  item.StopIfFaulty();
  if constexpr (requires { CheckRecord(item, record); }) CheckRecord(item, record);
  return WriteRecord(record).ToString();
}

// Whoever paid less than nothing would be given something.
void CheckPrices(Item& item, const JsonValue& value) {
  if (value.IsNumber() && value.Number() < 0) item.Mistake(value.Line(), "nothing here can be below 0");
  if (const auto* list = value.As<JsonListPtr>())
    for (const JsonValue& each : (*list)->Values()) CheckPrices(item, each);
  if (const auto* dict = value.As<JsonDictPtr>())
    for (const auto& [name, each] : (*dict)->Keys()) CheckPrices(item, each);
}

const std::map<std::string, std::string (*)(Item&, const JsonValue&)> kRecords = {
    {"AdConfiguration", ReadThrough<AdConfiguration>},
    {"AgentDealsConfiguration", ReadThrough<AgentDealsConfiguration>},
    {"BundleOfferConfiguration", ReadThrough<BundleOfferConfiguration>},
    {"MiniStoreConfiguration", ReadThrough<MiniStoreConfiguration>},
    {"Currencies", ReadThrough<CurrencyConfiguration>},
    {"FeatureCars", ReadThrough<FeatureCarData>},
    {"IAPConfiguration", ReadThrough<IAPConfiguration>},
    {"LegalConfiguration", ReadThrough<LegalConfiguration>},
    {"Multiplayer", ReadThrough<MultiplayerConfiguration>},
    {"Prizes", ReadThrough<SeasonPrizesMetadata>},
    {"Screens", ReadThrough<SeasonConfiguration>},  // of each season: "Season1Screens"
    {"Seasons", ReadThrough<SeasonEventsMetadata>},
    {"RPBonusConfiguration", ReadThrough<RPBonusConfiguration>},
    {"SpecialOffers", ReadThrough<SpecialOffers>}};

class ConfigurationKind : public Kind {
 public:
  std::string Name() const override { return "configuration"; }
  Strings Sources() const override { return {"configuration/*.json"}; }

  void Make(Item& item) override {
    const JsonValue json = item.Json();
    const JsonDict& settings = ObjectOf(json);
    if (item.Name() == "Currencies") CheckPrices(item, json);
    const auto record = kRecords.find(item.Name().ends_with("Screens") ? "Screens" : item.Name());
    SignedTexts::Write(item, item.Name(),
                       record == kRecords.end() ? settings.ToString() : record->second(item, json));
  }

  void Finish(Item& all, const Strings& paths) override {
    if (paths.empty()) return;  // a small folder, for a test
    for (const std::string name : kNeeded)
      if (const std::string path = "configuration/" + name + ".json"; !all.Exists(path))
        all.Mistake({path, 0, "the game needs this file"});
  }
};
const AddKind<ConfigurationKind> kConfiguration;

}  // namespace
