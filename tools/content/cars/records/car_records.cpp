// Cars: their records, worked out and checked, with all that belongs to them in other tables.
//
//   data/CarMetadata.json       the records
//   "CarLovedPrices"            signed: prices with the upgrades of a loved car
//   "LiveryUnlockData"          signed: the body that a car needs for a livery
//   data/CarAssets.json         entries of the asset database: cars, upgrades and liveries with their prices
//   data/CarDrivers.json        for each car a driver who knows it
//   data/Manufacturers.json, data/CarPPData.json, data/CarGearLightData.json    from car_rules.json
#include "cars/car_rules.h"
#include "content/cars/car_names.h"
#include "content/cars/records/car_file.h"
#include "content/kind.h"
#include "content/rules/signed_texts.h"
#include "engine/base/text.h"

namespace {

constexpr const char* kRules = CarNames::kRules;

template <class T>
T ReadRule(const JsonDict& rules, std::string_view name, const CarMistakes& mistakes) {
  T value;
  if (const JsonValue* json = rules.Find(name))
    ReadAs(*json, value,
           [&](const JsonProblem& problem) { mistakes(problem.Line, problem.Field + ": " + problem.Text); });
  else
    mistakes(0, std::string(name) + " is missing");
  return value;
}

// ---- What all cars share

struct Manufacturer {
  std::string id, name;
  RECORD(id, name)
};

// Publishes what belongs to no single car, and defines the manufacturer ids that CarRecords::Make
// asks for with Need.
class SharedRules : public Kind {
 public:
  std::string Name() const override { return "car rules"; }
  Strings Sources() const override { return {kRules}; }

  void Make(Item& item) override {
    const JsonValue json = item.Json();
    const JsonDict& rules = ObjectOf(json);
    const CarMistakes mistakes = [&](int line, const std::string& text) { item.Mistake(line, text); };

    const auto ppData = ReadRule<CarPerformanceIndexData>(rules, "CarPPData", mistakes);
    const auto ranges = ppData.TierRanges();
    const JsonValue* written = rules.Find("CarPPData");
    // Starts at 1, since each range is held against the one below it: if that one ends at 299,
    // this one has to begin at 300. ranges[1] is called tier 2 in the message. Without a written
    // section there is no line to point at, and ReadRule has reported it already.
    for (size_t tier = 1; written && tier < ranges.size(); tier++)
      if (ranges[tier].Lower != ranges[tier - 1].Higher + 1)
        mistakes(written->Line(), Format("tier {0} must begin at {1}, where the one below ends", tier + 1,
                                         ranges[tier - 1].Higher + 1));
    item.Write("data/CarPPData.json", WriteRecord(ppData).ToString());
    const auto lights = ReadRule<CarGearChangeLightRangesData>(rules, "CarGearLightData", mistakes);
    item.Write("data/CarGearLightData.json", WriteRecord(lights).ToString());

    JsonList manufacturers;
    for (const Manufacturer& manufacturer :
         ReadRule<std::vector<Manufacturer>>(rules, "Manufacturers", mistakes)) {
      item.Define("manufacturer", manufacturer.id);
      item.Define({.What = "manufacturer called", .Name = manufacturer.name, .IsOnly = false});
      item.Define({.What = "car or manufacturer", .Name = ToLower(manufacturer.name), .IsOnly = false});
      JsonDict entry;
      entry.Set("id", manufacturer.id);
      entry.Set("name", manufacturer.name);
      // Taken before the entry is added, so the first gets 0 and the table keeps the order of the
      // rules.
      entry.Set("sort", manufacturers.Count());
      for (const char* picture : {"badge", "icon", "logo"})
        entry.Set(picture, manufacturer.id + "_" + picture);
      manufacturers.Add(std::move(entry));
    }
    item.Write("data/Manufacturers.json", manufacturers.ToString());
  }
};

// ---- Each car

std::string Asset(const std::string& id, int type, const Price& price) {
  // Numbers go in as texts. A price of nothing leaves its field out, so an entry may have neither
  // cash nor gold. Ids that differ only in capitals would get the same code.
  JsonDict asset;
  asset.Set("code", ToLower(id));
  asset.Set("type", std::to_string(type));
  asset.Set("version", "1");
  if (price.Cash > 0) asset.Set("cash", std::to_string(price.Cash));
  if (price.Gold > 0) asset.Set("gold", std::to_string(price.Gold));
  return asset.ToString();
}

// Works in two steps: Make completes and checks one car and keeps its share of the tables through
// Keep, then Finish joins the shares. A car that stops halfway keeps nothing, and Finish passes
// over it.
class CarRecords : public Kind {
 public:
  std::string Name() const override { return "car records"; }
  Strings Sources() const override { return {"cars/*.json"}; }
  Strings Code() const override {
    return {"tools/content/cars/records/car_records.cpp", "src/cars/*", "src/engine/base/*"};
  }

  void Make(Item& item) override {
    const CarMistakes mistakes = [&](int line, const std::string& text) { item.Mistake(line, text); };
    item.Define("car", item.Name());
    item.Define({.What = "car or manufacturer", .Name = ToLower(item.Name()), .IsOnly = false});
    const JsonValue rulesJson = item.Json(kRules);
    const JsonDict& rules = ObjectOf(rulesJson);
    const CarMistakes ignored = [](int, const std::string&) {};  // they are listed already
    const CarRules shared = {ReadRule<CarPerformanceIndexData>(rules, "CarPPData", ignored),
                             ReadRule<CarGearChangeLightRangesData>(rules, "CarGearLightData", ignored)};
    const JsonValue json = item.Json();
    CarFile car = ReadCarFile(
        item.Name(), json, [&](const std::string& key) { return item.Json("cars/" + key + ".json"); },
        mistakes);
    for (const Manufacturer& manufacturer :
         ReadRule<std::vector<Manufacturer>>(rules, "Manufacturers", ignored))
      if (manufacturer.id == car.ManufacturerID) car.ManufacturerName = manufacturer.name;
    // Gives 0, the file as a whole, for a field that this file doesn't write itself, such as one
    // that came from the car named in From.
    const auto lineOf = [&](const char* field) {
      const JsonValue* value = ObjectOf(json).Find(field);
      return value ? value->Line() : 0;
    };
    item.Need("manufacturer", car.ManufacturerID, lineOf("ManufacturerID"));
    item.Need("sound", "Engines/" + car.CarEngineSound, lineOf("CarEngineSound"));
    // Claimed only where this file writes a Name of its own. A car that takes its name from
    // another file would otherwise define the same one twice.
    if (const int line = lineOf("Name")) item.Define("car name", car.Name.Long, line);
    // Has to come before CompleteCar, which would work out figures from a car that was only half
    // read.
    item.StopIfFaulty();
    // Copied before CompleteCar fills the car in place, because CheckCar needs both what was
    // written and what was worked out.
    const CarFile written = car;
    CompleteCar(car, shared.CarPPData);
    CheckCar(written, car, json, shared, mistakes);
    item.StopIfFaulty();  // no event is measured by it
    for (const CarUpgradeData& upgrade : car.AvailableUpgradeData)
      item.Need("text", upgrade.UpgradeLocalisationTextID);
    Keep(item, car);
  }

  void Finish(Item& all, const Strings& paths) override {
    if (paths.empty()) return;
    Strings records, drivers, lovedPrices, assets, liveries;
    bool isAffordable = false;
    for (const std::string& path : paths) {
      const Strings kept = Split(all.Kept(path), "\n");
      // A complete car has kParts lines even without liveries, when that line is empty, so Split
      // must not drop empty lines.
      if (kept.size() < kParts) continue;  // its mistakes are listed already
      records.push_back(kept[kRecord]);
      drivers.push_back(kept[kDriver]);
      lovedPrices.push_back(kept[kLovedPrice]);
      assets.push_back(kept[kAssets]);
      if (!kept[kLiveries].empty()) liveries.push_back(kept[kLiveries]);
      isAffordable = isAffordable || kept[kAffordable] == "yes";
    }
    // Held back while some car is faulty, as that one may be the cheap car that seems to be
    // lacking.
    if (!isAffordable && !all.IsAnyFaulty(Name()))
      all.Mistake(0, "a beginner needs a car of the first tier for 25,000 at most");
    all.Write("data/CarMetadata.json", "[" + Join(records, ",") + "]");
    all.Write("data/CarDrivers.json", "[" + Join(drivers, ",") + "]");
    SignedTexts::Write(all, "CarLovedPrices", "{\"Prices\":[" + Join(lovedPrices, ",") + "]}");
    SignedTexts::Write(all, "LiveryUnlockData", "{\"UnlockData\":[" + Join(liveries, ",") + "]}");
    all.Write("data/CarAssets.json", "[" + Join(assets, ",") + "]");
  }

 private:
  // Kept as texts, a line for each: read and written again, their floats would lose digits.
  enum Part : size_t { kRecord, kDriver, kLovedPrice, kAssets, kLiveries, kAffordable, kParts };

  // Part gives the order of the lines, and Finish reads them back by it. A line break inside a
  // part would shift those after it, so each text has to stay on one line.
  static void Keep(Item& item, const CarFile& car) {
    constexpr int kVehicle = 1, kUpgrade = 4, kLivery = 5;  // kinds of the asset database
    constexpr size_t kLastLiveryLevel = 4;                  // the next one opens paint
    Strings assets = {Asset(car.Key, kVehicle, car.Price)};
    // UpgradePrices[i] is the price of AvailableUpgradeData[i], so the first list must not be
    // longer than the second.
    for (size_t i = 0; i < car.UpgradePrices.size(); i++)
      assets.push_back(Asset(car.AvailableUpgradeData[i].AssetDatabaseID, kUpgrade, car.UpgradePrices[i]));

    Strings unlockLevels;
    if (!car.Key.ends_with("Boss"))  // which wears the liveries of the ordinary car
      for (const CarFile::Livery& livery : car.Liveries) {
        const std::string id = car.Key + "_Livery_" + livery.Name;
        assets.push_back(Asset(id, kLivery, livery.Price));
        // The better the body, the more there is to choose from.
        const size_t level = std::min<size_t>(unlockLevels.size() * 2, kLastLiveryLevel);
        // The level comes from the number of liveries before this one: 0 for the first, 2 for the
        // second, 4 for the third and for those after it. Doubled braces come out as single ones.
        unlockLevels.push_back(Format("{{\"Name\":\"{0}\",\"UnlockLevel\":{1}}}", id, level));
      }

    JsonDict loved;
    loved.Set("car", car.Key);
    loved.Set("cash", car.LovedPrice.Cash);
    loved.Set("gold", car.LovedPrice.Gold);
    Strings kept(kParts);
    // Through the base, so that CarInfo's own record is written and the fields that CarFile adds,
    // such as From and Upgrades, stay out of the metadata.
    kept[kRecord] = WriteRecord(static_cast<const CarInfo&>(car)).ToString();
    kept[kDriver] = WriteRecord(car.Driver).ToString();
    kept[kLovedPrice] = loved.ToString();
    kept[kAssets] = Join(assets, ",");
    kept[kLiveries] = Join(unlockLevels, ",");
    kept[kAffordable] = car.BaseCarTier == eCarTier::TIER_1 && car.Price.Cash <= 25000 ? "yes" : "no";
    item.Keep(Join(kept, "\n"));
  }
};

const AddKind<SharedRules> kSharedRules;
const AddKind<CarRecords> kCarRecords;

}  // namespace
