// A content folder of one's own, with an asset database and a bundle for each asset.
//
//   TestAssets assets;
//   assets.AddText("Prizes", VexaAssetTypes::prizes, "{}").Write();
#pragma once

#include <filesystem>

#include "assets/asset_database_data.h"
#include "assets/asset_directory.h"
#include "engine/base/file.h"
#include "engine/base/text.h"
#include "engine/draw/pictures/image.h"
#include "engine/object/asset_bundle.h"
#include "platform/application_version.h"
#include "platform/signing.h"

// Each Add method puts a record into mRecords and writes its bundle to the folder at once. The
// database file comes only with Write, which therefore has to follow the last addition.
class TestAssets {
 public:
  static constexpr const char* kDatabase = "asset_database_Default_Android";

  // The signing that is active now is kept by reference, so it must outlive this object, and a
  // later change of the active one doesn't affect the database.
  TestAssets() : mSigning(Signing::Active()) {
    static int count = 0;
    // The process id keeps test runs side by side apart, and the counter separates several folders
    // within one run.
    mFolder = std::filesystem::temp_directory_path() / Format("vexa-assets-{0}-{1}", getpid(), count++);
    Content::SetFolder(mFolder);
  }
  ~TestAssets() { std::filesystem::remove_all(mFolder); }

  TestAssets& AddText(std::string_view id, VexaAssetTypes type, const std::string& text, int version = 1) {
    const std::string file = "data/" + std::string(id) + ".json";
    // The id keeps its case inside the bundle, while the record's code is lower case: "Prizes" is
    // packed as data/Prizes.json under the code "prizes".
    return Add(id, type, AssetBundle::Pack({{"text", file}}, {{file, text}}), {}, version);
  }
  TestAssets& AddTemplate(std::string_view id, VexaAssetTypes type, const std::string& json) {
    const std::string name(id);
    return Add(id, type, AssetBundle::Pack({{"template", name}}, {{"templates/" + name + ".json", json}}), {},
               1);
  }

  TestAssets& AddPictures(std::string_view id, const std::vector<std::string>& names) {
    std::vector<AssetBundle::Entry> entries;
    Content::Files files;
    for (const std::string& name : names) {
      entries.push_back({"texture", name});
      // The size is the picture's position in the list, so the first is 1 x 1 and the third 3 x 3,
      // and a test can tell them apart.
      const int size = static_cast<int>(entries.size());
      files["textures/" + name + ".png"] = Image(size, size, Colours::White).ToPng();
    }
    return Add(id, VexaAssetTypes::configuration_file, AssetBundle::Pack(entries, files), {}, 1);
  }
  TestAssets& AddWithoutBundle(std::string_view id, VexaAssetTypes type, const JsonDict& attributes = {}) {
    return Add(id, type, "", attributes, 1);
  }
  // Forgets the records only; bundles already written stay in the folder.
  void Clear() { mRecords.Clear(); }

  // The text of a database with all that was added.
  std::string Database(const std::string& appVersion = ApplicationVersion::Current(), int version = 1) const {
    JsonDict header;
    header.Set("version", std::to_string(version));
    header.Set("product_version", appVersion);
    // The signature covers exactly the text that follows the header, so both must come from the
    // same ToString.
    header.Set(AssetDatabaseData::kSignature,
               mSigning.Sign(mRecords.ToString(), eSigningType::Client_Everything));
    return "[" + header.ToString() + ",\n " + mRecords.ToString() + "]";
  }
  void Write() const { WriteFile(mFolder + "/" + kDatabase, Database()); }

  const std::string& Folder() const { return mFolder; }

 private:
  TestAssets& Add(std::string_view id, VexaAssetTypes type, const std::string& bundle,
                  const JsonDict& attributes, int version) {
    // The attributes go in first, and the three fixed fields are set over them.
    JsonDict record = attributes;
    record.Set("code", ToLower(id));
    record.Set("type", std::to_string(static_cast<int>(type)));
    record.Set("version", std::to_string(version));
    mRecords.Add(std::move(record));
    // An empty bundle means a record without a file, as AddWithoutBundle wants it.
    if (!bundle.empty())
      WriteFile(mFolder + "/" + AssetDirectory::GetAssetBundleSubDir(AssetQuality::High) +
                    AssetDirectory::GetBundleFilename(id, AssetQuality::High, version),
                bundle);
    return *this;
  }

  const Signing& mSigning;
  std::string mFolder;
  JsonList mRecords;
};
