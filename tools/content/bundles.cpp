// Asset bundles: content/bundles/Car_Falcon.json lists what is packed together, in the order in which the game finds it:
//
//   { "version": 3,
//     "assets": [ "template Cars/Falcon", "texture Cars/Falcon/Icon", "text data/Falcon.json" ],
//     "with": [ "textures/Cars/Falcon/*" ] }   // files of the built content that those need besides
#include "content/bundles.h"

#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"

namespace {

constexpr const char* kQualities[] = {"High", "Low"};

class BundleKind : public Kind {
 public:
  std::string Name() const override { return "bundles"; }
  Strings Sources() const override { return {"bundles/*.json"}; }
  bool PacksBuiltFiles() const override { return true; }

  void Make(Item& item) override {
    BundleDescription description;
    ReadAs(item.Json(), description, [&](const JsonProblem& problem) {
      item.Mistake(problem.Line, problem.Field + ": " + problem.Text);
    });
    WriteBundle(item, item.Name(), description);
  }
};
const AddKind<BundleKind> kBundles;

}  // namespace

void WriteBundle(Item& item, const std::string& id, const BundleDescription& description) {
  std::vector<AssetBundle::Entry> entries;
  Strings patterns = description.with;
  for (const std::string& asset : description.assets) {
    const size_t space = asset.find(' ');
    if (space == asset.npos) throw Mistake{item.Path(), 0, asset + " needs a sort and a name"};
    const std::string kind = asset.substr(0, space), name = asset.substr(space + 1);
    entries.push_back({kind, name});
    patterns.push_back(kind == "text" ? name : kind + (kind == "mesh" ? "es/" : "s/") + name + ".*");
  }
  Content::Files files;
  for (const std::string& pattern : patterns) {
    const Strings found = item.FindBuilt(pattern);
    if (found.empty()) item.Mistake(0, "no built file is called " + pattern);
    for (const std::string& path : found) files[path] = item.ReadBuilt(path);
  }
  const std::string name = ToLower(id), packed = AssetBundle::Pack(entries, files);
  for (const std::string quality : kQualities)
    item.Write(Format("AssetBundles/{0}/{1}.{0}.{2}", quality, name, description.version), packed);
  item.Define("bundle", name);
}
