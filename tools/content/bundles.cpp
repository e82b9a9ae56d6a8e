// Asset bundles, and the asset database that lists them.
//
// content/bundles/Sign_Falcon.json names what is packed together, in the order in which the game finds it:
//
//   { "type": "manufacturer_logo", "version": 3,
//     "assets": [ "template Signs/Falcon", "texture Signs/Falcon" ],
//     "with": [ "textures/Signs/Falcon/*" ] }   // files of the built content that those need besides
//
// Cars, their makers, and the texts that the game reads as assets, have theirs without such a file. Upgrades and liveries
// come into the database from the cars' files.
#include "content/bundles.h"

#include <set>

#include "assets/asset_database_data.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"
#include "platform/application_version.h"
#include "platform/signing.h"

namespace {

// WriteBundle writes the same bytes for both; only the paths differ.
constexpr const char* kQualities[] = {"High", "Low"};
constexpr const char* kKeys = "settings/signing.json";
constexpr const char* kBranch = "Default_Android";

using Type = VexaAssetTypes;

// Texts that are assets: built files, and what the first pattern that fits says of them. Each has the name of
// its file.
struct TextAssets {
  const char* Files;
  Type Sort;
};
constexpr TextAssets kTexts[] = {{"data/CarMetadata.json", Type::car_metadata},
                                 {"data/Manufacturers.json", Type::manufacturer_metadata},
                                 {"settings/InAppPurchases.json", Type::products},
                                 {"data/signed/careermodejson.json", Type::career_metadata},
                                 {"data/signed/prizes.json", Type::prizes},
                                 {"data/signed/seasons.json", Type::seasons},
                                 {"data/signed/season*screens.json", Type::data_driven_screens},
                                 {"data/signed/specialoffers.json", Type::xml_configuration_file},
                                 {"data/signed/*.json", Type::configuration_file},
                                 {"texts/localisation_*.json", Type::localisation_file}};

// Numbers are written as strings, version 3 as "3". The code is in lower case, as is the name that
// WriteBundle gives the file, so the two agree.
JsonDict Record(const std::string& id, const BundleDescription& bundle) {
  JsonDict record;
  record.Set("code", ToLower(id));
  record.Set("type", std::to_string(static_cast<int>(bundle.type)));
  record.Set("version", std::to_string(bundle.version));
  return record;
}

class BundleKind : public Kind {
 public:
  std::string Name() const override { return "bundles"; }
  Strings Sources() const override { return {"bundles/*.json", kKeys}; }
  // Bundles are packed from what other kinds have built, so those must be finished before.
  bool IsLast() const override { return true; }

  void Make(Item& item) override {
    // The keys are among the sources so that a change to them makes the database anew, but they
    // are no bundle.
    if (item.Path() == kKeys) return;
    BundleDescription description;
    ReadAs(item.Json(), description, item.Problems());
    WriteBundle(item, item.Name(), description);
    // Finish needs a record from every bundle file, also from those that were up to date and not
    // made this time. It therefore reads what was kept here.
    item.Keep(Record(item.Name(), description).ToString());
  }

  void Finish(Item& all, const Strings& paths) override {
    if (!all.Exists(kKeys)) return;  // a small folder, for a test
    JsonList records;
    AddCars(all, records);
    AddManufacturers(all, records);
    std::set<std::string> listed;
    for (const TextAssets& texts : kTexts)
      for (const std::string& path : all.FindBuilt(texts.Files)) {
        // A file that an earlier pattern has taken is passed over, so it gets one bundle and one
        // record.
        if (!listed.insert(path).second) continue;
        // The id is what follows the last slash. Without a slash rfind gives npos, and npos + 1 is
        // 0, so the whole name is used.
        const std::string name = Item::NameOf(path), id = name.substr(name.rfind('/') + 1);
        const BundleDescription bundle{.type = texts.Sort, .assets = {"text " + path}};
        WriteBundle(all, id, bundle);
        records.Add(Record(id, bundle));
      }
    for (const std::string& path : paths)
      if (path != kKeys) records.Add(ReadJson(all.Kept(path)));

    JsonDict header;
    header.Set("version", "1");
    header.Set("base_version", 0);
    header.Set("branch_name", kBranch);
    header.Set("product_version", ApplicationVersion::kBuilt);
    // The signature covers the records alone, as the header is where it is put. It has to be made
    // before the records are moved into the database, and they must not change after it.
    header.Set(AssetDatabaseData::kSignature,
               Signing(all.Read(kKeys)).Sign(records.ToString(), eSigningType::Client_Everything));
    JsonList database;
    database.Add(std::move(header));
    database.Add(std::move(records));
    all.Write(std::string("asset_database_") + kBranch, database.ToString());
  }

 private:
  // The bundle of a car holds only its template: the rest of it is in the game already.
  static void AddCars(Item& all, JsonList& records) {
    std::map<std::string, std::string> templates;
    // The key is in lower case for the search, while the value keeps the spelling that the paths
    // need. The code from CarAssets.json is looked up as it stands, so it has to be in lower case
    // there.
    for (const std::string& path : all.FindBuilt("templates/Cars/*.json"))
      templates[ToLower(Item::NameOf(path))] = Item::NameOf(path);
    JsonList cars;
    cars.Read(all.ReadBuilt("data/CarAssets.json"));
    for (const JsonValue& record : cars.Values()) {
      // The record goes in as it is, even for a code without a template, which then gets no bundle
      // here.
      records.Add(record);
      const std::string code = (*record.As<JsonDictPtr>())->GetString("code");
      if (const auto found = templates.find("cars/" + code); found != templates.end())
        WriteBundle(all, code,
                    {.assets = {"template " + found->second}, .ahead = PartsOfCar(all, found->second)});
      if (all.FindBuilt("templates/Liveries/" + code + ".json").size() == 1) AddLivery(all, records, code);
    }
  }

  // These are only named in the bundle, as sort and name. Their files aren't packed, since
  // WriteBundle collects files for assets and with alone.
  static std::vector<AssetBundle::Entry> PartsOfCar(Item& all, const std::string& car) {
    std::vector<AssetBundle::Entry> parts;
    for (const std::string& path : all.FindBuilt("meshes/" + car + "/*.mesh"))
      parts.push_back({"mesh", Item::NameOf(path)});
    for (const std::string& path : all.FindBuilt("textures/" + car + "/*.pixels"))
      parts.push_back({"texture", Item::NameOf(path)});
    return parts;
  }

  static void AddLivery(Item& all, JsonList& records, const std::string& code) {
    const std::string name = "Liveries/" + code;
    BundleDescription livery{.assets = {"template " + name}};
    std::set<std::string> pictures;
    // Cut at its quotation marks, the template falls into its strings, and those that begin with
    // "Liveries/" are taken as textures. The set keeps a picture that is used twice from being
    // listed twice.
    for (const std::string& word : Split(all.ReadBuilt("templates/" + name + ".json"), "\""))
      if (word.starts_with("Liveries/") && pictures.insert(word).second)
        livery.ahead.push_back({"texture", word});
    WriteBundle(all, code, livery);
    const BundleDescription icon{.type = Type::livery_icon, .assets = {"texture " + name}};
    WriteBundle(all, code + "_icon", icon);
    // The livery itself has its record from CarAssets.json already, so only the icon adds one.
    records.Add(Record(code + "_icon", icon));
  }

  // A maker's badge, icon and logo are found by its name: content/pictures/Makers/Emblems.json.
  static void AddManufacturers(Item& all, JsonList& records) {
    struct Emblem {
      const char *Field, *Asset;
      Type Sort;
    };
    // The field holds the id of the bundle, and the pattern gives what is in it: for a maker named
    // Falcon, the icon is "texture Makers/FalconIcon".
    constexpr Emblem kEmblems[] = {{"badge", "template Makers/{0}", Type::manufacturer_badge},
                                   {"icon", "texture Makers/{0}Icon", Type::manufacturer_icon},
                                   {"logo", "texture Makers/{0}Logo", Type::manufacturer_logo}};
    JsonList makers;
    makers.Read(all.ReadBuilt("data/Manufacturers.json"));
    for (const JsonValue& value : makers.Values())
      for (const Emblem& emblem : kEmblems) {
        const JsonDict& maker = **value.As<JsonDictPtr>();
        const BundleDescription bundle{.type = emblem.Sort,
                                       .assets = {Format(emblem.Asset, maker.GetString("name"))}};
        WriteBundle(all, maker.GetString(emblem.Field), bundle);
        records.Add(Record(maker.GetString(emblem.Field), bundle));
      }
  }
};
const AddKind<BundleKind> kBundles;

}  // namespace

// Packs the named assets with the built files they stand for and writes the result once for each
// quality. An asset without a space throws, and nothing is written; a pattern that fits no file is
// noted as a mistake, and the rest is still packed.
void WriteBundle(Item& item, const std::string& id, const BundleDescription& description) {
  std::vector<AssetBundle::Entry> entries;
  Strings patterns = description.with;
  for (const std::string& asset : description.assets) {
    const size_t space = asset.find(' ');
    if (space == asset.npos) throw Mistake{item.Path(), 0, asset + " needs a sort and a name"};
    const std::string kind = asset.substr(0, space), name = asset.substr(space + 1);
    entries.push_back({kind, name});
    // "texture Signs/Falcon" becomes "textures/Signs/Falcon.*", and a mesh is looked for in
    // "meshes/". A text is already named by its path.
    patterns.push_back(kind == "text" ? name : kind + (kind == "mesh" ? "es/" : "s/") + name + ".*");
  }
  Content::Files files;
  for (const std::string& pattern : patterns) {
    const Strings found = item.FindBuilt(pattern);
    if (found.empty()) item.Mistake(0, "no built file is called " + pattern);
    // Files are kept by path, so one that fits several patterns is packed once.
    for (const std::string& path : found) files[path] = item.ReadBuilt(path);
  }
  const std::string name = ToLower(id), packed = AssetBundle::Pack(entries, files, description.ahead);
  for (const std::string quality : kQualities)
    item.Write(Format("AssetBundles/{0}/{1}.{0}.{2}", quality, name, description.version), packed);
  item.Define("bundle", name);
}
