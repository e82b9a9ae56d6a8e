/*
 * Finds an asset's record in the database and passes on the text in its bundle. With a provider
 * the bundle is loaded in the background and released as soon as its text is taken out; without
 * one the file is read on the spot.
 */
#include "assets/asset_texts.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "assets/asset_provider_client.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"

namespace {

std::optional<std::string> ReadNow(const std::string& code) {
  // Only what is on the device can be read this way, as nothing is downloaded here.
  const std::string path = AssetDatabaseClient::Instance().Directory().GetBundlePath(code);
  const std::optional<std::string> file = ReadFile(path);
  return file ? AssetBundle::Unpack(*file)->Text() : std::nullopt;
}

void Load(const std::string& code, AssetTexts::Answer answer) {
  AssetProviderClient& provider = AssetProviderClient::Instance();
  // The shared answer has two uses: its address is an owner that no other waiting request has, and
  // the callback's copy of the pointer keeps it alive until it is called.
  const auto request = std::make_shared<AssetTexts::Answer>(std::move(answer));
  const auto ready = [&provider, request](const std::string& id, const BundlePtr& bundle) {
    // The text is copied out before the bundle is released, and the release comes before the
    // answer, so the bundle isn't held while the answer runs.
    const std::optional<std::string> text = bundle ? bundle->Text() : std::nullopt;
    provider.ReleaseAsset(id, request.get());
    (*request)(text);
  };
  provider.RequestAsset(code, {&provider, ready}, request.get());
}

}  // namespace

void AssetTexts::Request(VexaAssetTypes type, std::string_view id, Answer answer) {
  const AssetDatabaseData::Records& assets = AssetDatabaseClient::Instance().Data().GetAssetsOfType(type);
  const auto found = std::ranges::find_if(assets, [code = ToLower(id)](const JsonDictPtr& asset) {
    // With an empty id the first record matches at once, whatever its code is.
    return code.empty() || asset->GetString("code") == code;
  });
  if (found == assets.end()) {
    LogError("The asset database has no {0} {1}", EnumName(type), id);
    // This answer is given before Request returns, even where there is a provider, so callers must
    // be ready for it by then.
    return answer(std::nullopt);
  }
  const std::string code = (*found)->GetString("code");
  if (AssetProviderClient::IfThere())
    Load(code, std::move(answer));
  else
    answer(ReadNow(code));
}
