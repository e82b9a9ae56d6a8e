// Settings of the game: content/configuration/Currencies.json becomes the signed text "Currencies". Where the
// game has a record for them, every field is checked against it.
#include "content/rules/signed_texts.h"

#include <algorithm>
#include <set>

#include "career/feature_car_database.h"
#include "cars/currency_data.h"
#include "content/rules/names_and_dates.h"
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

// Reads the signing settings on each call and hands them to SignedText with the body. The name is
// put in small letters, so "Currencies" lands in data/signed/currencies.json, and two names that
// differ just in their capitals would share one file.
void SignedTexts::Write(Item& item, const std::string& name, const std::string& body) {
  const Signing signing(item.Read("settings/signing.json"));
  item.Write("data/signed/" + ToLower(name) + ".json", SignedText::Write(body, signing));
}

// Walks down through lists and dictionaries, so a price deep inside a nested entry is found too
// and is reported at its own line. 0 passes, and so does whatever is neither a number, a list nor
// a dictionary.
void RefuseNegatives(Item& item, const JsonValue& value) {
  if (value.IsNumber() && value.Number() < 0) item.Mistake(value.Line(), "nothing here can be below 0");
  if (const auto* list = value.As<JsonListPtr>())
    for (const JsonValue& each : (*list)->Values()) RefuseNegatives(item, each);
  if (const auto* dict = value.As<JsonDictPtr>())
    for (const auto& [name, each] : (*dict)->Keys()) RefuseNegatives(item, each);
}

namespace {

// Written as the game's record writes it: floats keep all their digits.
template <class T>
std::string ReadThrough(Item& item, const JsonValue& json) {
  T record;
  ReadAs(json, record, item.Problems());
  // Reading hands its problems to the item. The checks below need a record that was read in full,
  // so this has to come before them.
  item.StopIfFaulty();
  item.NeedNamed(json, FieldTypeOf<T>());
  const WrittenLines lines(json, record);
  // Which checks run is settled at compile time: each form declared for T is called, both if both
  // are. Where no CheckRecord fits, the call drops out without a word, so a lost include or a
  // changed parameter switches a check off.
  if constexpr (requires { CheckRecord(item, record, lines); }) CheckRecord(item, record, lines);
  if constexpr (requires { CheckRecord(item, record); }) CheckRecord(item, record);
  return WriteRecord(record).ToString();
}

// Found by file name, without folder and ending. A file that isn't listed still builds: Make
// writes its JSON object back with no fields checked, as for KillSwitchConfiguration and
// RevenueTracking.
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
    if (item.Name() == "Currencies") RefuseNegatives(item, json);
    // The season is dropped just for this search: Season1Screens is checked as "Screens" but
    // written under its full name.
    const auto record = kRecords.find(item.Name().ends_with("Screens") ? "Screens" : item.Name());
    SignedTexts::Write(item, item.Name(),
                       record == kRecords.end() ? settings.ToString() : record->second(item, json));
  }

  // The game asks for these as it starts. The career and the cars make the others.
  Strings Needed() const override {
    // This list stands apart from kRecords. A new file that the game needs at its start is entered
    // here, and in kRecords as well if its fields are to be checked.
    Strings files;
    for (const char* name : {"AdConfiguration", "AgentDealsConfiguration", "BundleOfferConfiguration",
                             "Currencies", "FeatureCars", "IAPConfiguration", "KillSwitchConfiguration",
                             "LegalConfiguration", "MiniStoreConfiguration", "Multiplayer", "Prizes",
                             "RPBonusConfiguration", "RevenueTracking", "Seasons", "SpecialOffers"})
      files.push_back(Format("configuration/{0}.json", name));
    return files;
  }
};
const AddKind<ConfigurationKind> kConfiguration;

}  // namespace
