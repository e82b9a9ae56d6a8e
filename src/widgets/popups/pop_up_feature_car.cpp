/*
 * Shows a popup whose two pictures arrive in their own time. Setup lays out the window, hides it,
 * and starts the car's snapshot and the request for the logo; LogoLoaded fills the emblem as soon
 * as its bundle comes. OnFrame polls both, and once neither is pending it places the car, shows
 * the window and starts Enter. GraphicsAvailableLocally needs no popup and can be asked
 * beforehand; it finds the logo by the same LogoName as the request, so both mean the same asset.
 */
#include "widgets/popups/pop_up_feature_car.h"

#include "assets/asset_database_client.h"
#include "assets/asset_provider_client.h"
#include "career/feature_car_config.h"
#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "cars/manufacturer_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/asset_bundle.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/timelines/tween.h"
#include "visuals/snapshots/feature_car_snapshot.h"

COMPONENT(PopUpFeatureCar)

static void Move(SceneObject* object, Vector2 by) {
  object->SetLocalPosition(object->LocalPosition() + Vector3(by, 0));
}

void PopUpFeatureCar::Setup(std::shared_ptr<const PopUp> popUp) {
  if (popUp->IsBig) AdjustForBig();
  PopUpDialogue::Setup(std::move(popUp));
  ShowWindow(false);
  Emblem->SetActive(false);
  mFeature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!mFeature) return;
  // A series has no Car sprite, so no snapshot is started, and OnFrame doesn't wait for one
  // either.
  if (Car) FeatureCarSnapshot::Generate();
  RequestLogo(*mFeature);
}

// All the room that it gains goes to the text.
void PopUpFeatureCar::AdjustForBig() {
  // The differences may be negative too: a BigWindowSize below the pane's own size would shrink
  // the window and the body by the same steps.
  const Vector2 more = BigWindowSize - Vector2(WindowPane->Width, WindowPane->Height);
  WindowPane->Width = BigWindowSize.x;
  WindowPane->Height = BigWindowSize.y;
  BodyHeight += more.y;
  Move(WindowPane->Owner(), {-more.x / 2, more.y / 2});
  for (SceneObject* above : {&*Showcase, Title->Owner()}) Move(above, {0, more.y / 2});
  Move(ButtonHolder, {0, -more.y / 2});
}

void PopUpFeatureCar::ShowWindow(bool show) {
  mIsHidden = !show;
  for (SceneObject* part :
       {WindowPane->Owner(), Title->Owner(), BodyText->Owner(), &*ButtonHolder, &*Showcase})
    part->SetActive(show);
}

// ---- Its pictures

// Empty for a car without a maker.
static std::string LogoName(const FeatureCarConfig& feature) {
  const CarInfo& car = *CarDatabase::Instance().GetCar(feature.Car);
  // A category takes precedence over the manufacturer: a car with both is looked up by its
  // CategoryID, and the ManufacturerID serves where that is empty.
  const Manufacturer* maker =
      ManufacturerDatabase::Instance().Get(car.CategoryID.empty() ? car.ManufacturerID : car.CategoryID);
  return maker ? maker->logo : "";
}

// Answers for the car that is featured at this moment, which need not be the one that a popup
// already open has kept in mFeature.
bool PopUpFeatureCar::GraphicsAvailableLocally() {
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || !FeatureCarSnapshot::Exists()) return false;
  const AssetDirectoryEntry* logo =
      AssetDatabaseClient::Instance().Directory().GetAssetDirectoryEntry(LogoName(*feature));
  // A logo that the directory doesn't list counts as not available.
  return logo && logo->IsResourceLocal();
}

void PopUpFeatureCar::RequestLogo(const FeatureCarConfig& feature) {
  mLogoAsset = LogoName(feature);
  // An empty mLogoAsset also tells OnDestroy that there is nothing to release.
  if (mLogoAsset.empty()) return;
  mIsLoadingLogo = true;
  if (!AssetProviderClient::Instance().RequestAsset(mLogoAsset, {this, &PopUpFeatureCar::LogoLoaded}, this))
    mIsLoadingLogo = false;
}

void PopUpFeatureCar::LogoLoaded(const std::string&, const BundlePtr& bundle) {
  mIsLoadingLogo = false;
  if (!bundle) return;
  // Takes the second entry where there are several and the first where there is one: a bundle of
  // three gives entry 1, a bundle of one gives entry 0.
  const Asset<Texture> picture = bundle->Load<Texture>(bundle->Entries().size() > 1 ? 1 : 0);
  if (!picture) return;
  Emblem->SetActive(true);
  // mFeature can't be null here, because Setup makes the request only after checking it.
  Logo->Show(picture, Car ? LogoScale : LogoScale * mFeature->ManufacturerPopupLogoScale);
  if (!Car)
    Move(Logo->Owner(), {mFeature->ManufacturerPopupLogoOffsetX, mFeature->ManufacturerPopupLogoOffsetY});
}

void PopUpFeatureCar::OnDestroy() {
  // The name and the owner must be those of the request, hence the stored name. Without a provider
  // there is nothing left to give the asset back to.
  if (mLogoAsset.empty() || !AssetProviderClient::IfThere()) return;
  AssetProviderClient::Instance().ReleaseAsset(mLogoAsset, this);
}

void PopUpFeatureCar::ShowCar() {
  const Asset<Texture> picture = mFeature ? FeatureCarSnapshot::Load() : nullptr;
  Car->Owner()->SetActive(static_cast<bool>(picture));
  if (!picture) return;
  Car->Show(picture, FeatureCarSnapshot::Scale() * mFeature->PopupCarScale * CarScale);
  Move(Car->Owner(), {mFeature->PopupCarOffsetX, mFeature->PopupCarOffsetY});
}

// ---- Its entrance

void PopUpFeatureCar::OnFrame() {
  // The dialogue gets no frames of its own until the window is visible.
  if (!mIsHidden) return PopUpDialogue::OnFrame();
  if (mIsLoadingLogo || (Car && FeatureCarSnapshot::Generating())) return;
  if (Car) ShowCar();
  ShowWindow(true);
  StartRoutine(Enter());
}

Routine PopUpFeatureCar::Enter() {
  // The background and the emblem are animated with or without a car; the two moves for the car
  // are added below.
  std::vector<TimedMove> moves = {
      {.Length = 0.4f, .Apply = Tween::Fade(Background, 0, 1)},
      {.Length = 0.5f, .Ease = Tween::BackOut, .Apply = Tween::Scale(Emblem, 0.2f, 1)}};
  if (Car) {
    const Vector3 place = Car->Owner()->LocalPosition();
    moves.push_back({.Length = 0.25f, .Apply = Tween::Fade(Car, 0, 1)});
    moves.push_back({.Length = 0.55f,
                     .Ease = Tween::BackOut,
                     .Apply = Tween::Slide(Car->Owner(), place - Vector3(0.9f, 0, 0), place)});
  }
  co_await Tween::Play(std::move(moves));
}
