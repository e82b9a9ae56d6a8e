/*
 * Builds content from a template beneath its own object. An asset ID, a bundle and a template path
 * are three ways in, and all of them end in CreateObject, which places the content, translates it
 * and resets the clips. The way by asset ID is asynchronous: the bundle is released as soon as the
 * content has been built from it, and OnDestroy gives up the requests that this component still
 * has.
 */
#include "widgets/spare/data_driven_object.h"

#include "assets/asset_provider_client.h"
#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/asset_bundle.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"

COMPONENT(DataDrivenObject)

void DataDrivenObject::CreateDataDrivenObjectFromAssetID(const std::string& assetID, const Created& created) {
  const auto ready = [this, created](const std::string& id, const BundlePtr& bundle) {
    if (!bundle) return;
    // Built before the release, since the template is loaded out of this bundle.
    const Ref content = CreateDataDrivenObject(*bundle);
    AssetProviderClient::Instance().ReleaseAsset(id, this);
    created(content);
  };
  AssetProviderClient::Instance().RequestAsset(assetID, {this, ready}, this);
}

void DataDrivenObject::OnDestroy() {
  if (AssetProviderClient::IfThere()) AssetProviderClient::Instance().ReleaseRequestsForOwner(this);
}

Ref<SceneObject> DataDrivenObject::CreateDataDrivenObject(const AssetBundle& bundle) {
  const std::vector<AssetBundle::Entry>& entries = bundle.Entries();
  // The added slash lets a bare name match as well as a path: "DataDrivenScreen" and
  // "news/DataDrivenScreen" are found, "MyDataDrivenScreen" is not. The first match is taken.
  for (size_t i = 0; i < entries.size(); ++i)
    if (("/" + entries[i].Name).ends_with("/DataDrivenScreen")) return CreateObject(bundle.Load<Template>(i));
  return nullptr;
}

Ref<SceneObject> DataDrivenObject::CreateDataDrivenObject(std::string_view templatePath) {
  return CreateObject(Assets::Load<Template>(templatePath));
}

Ref<SceneObject> DataDrivenObject::CreateObject(const Asset<Template>& content) {
  if (!content) return nullptr;
  const Ref<SceneObject> built = content->Build(Owner());
  built->SetLocalPosition(0, 0, 0);
  TranslateTexts(*built);
  // Reaches everything below the owner, so content built earlier starts over too.
  ResetAnimations();
  return built;
}

// Only new ones: what has been filled in, such as a player's name, must not be read as a pattern.
void DataDrivenObject::TranslateTexts(const SceneObject& content) const {
  const std::vector<FormatValue> values(StringFormatArgs.begin(), StringFormatArgs.end());
  for (TextSprite* text : content.GetAllBelow<TextSprite>(true)) {
    // Translated before it is filled in, because the placeholders may stand in the translation: a
    // key that becomes "Level {0}" ends as "Level 7".
    if (text->Text.starts_with("TEXT")) text->Text = LocalisationManager::Translate(text->Text);
    if (!values.empty()) text->Text = FormatWith(NumberFormat::Current(), text->Text, values);
  }
}

void DataDrivenObject::DestroyChildren() {
  for (SceneObject* child : Owner()->Children()) Destroy(child);
}

void DataDrivenObject::ResetAnimations() {
  for (Animation* animation : Owner()->GetAllBelow<Animation>(true))
    animation->PlaysByItself() ? AnimationUtils::PlayAnim(animation)
                               : AnimationUtils::PlayFirstFrame(animation);
}
