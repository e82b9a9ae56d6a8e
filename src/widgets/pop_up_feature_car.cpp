// Announces a feature car with its picture and its maker's logo, or a maker's series with the logo alone. It stays
// out of sight until these are there, and then makes an entrance.
#include "assets/asset_provider_client.h"
#include "data/cars/car_database.h"
#include "data/cars/feature/feature_car_config.h"
#include "data/cars/feature/feature_car_controller.h"
#include "data/cars/manufacturer_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/asset_bundle.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/timelines/tween.h"
#include "visuals/snapshots/feature_car_snapshot.h"

// Setup hides the window and starts both pictures, and OnFrame then waits until neither is on its
// way. A picture that fails is left out rather than waited for, so a failure doesn't keep the
// popup hidden. mIsHidden and mIsLoadingLogo carry this from one call to the next.
class PopUpFeatureCar : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  void OnFrame() override;
  void OnDestroy() override;
  void AdjustForBig();
  void RequestLogo(const FeatureCarConfig& feature);
  void LogoLoaded(const std::string& id, const BundlePtr& bundle);
  void ShowCar();
  void ShowWindow(bool show);
  Routine Enter();

  Ref<Sprite> Car, Logo, Background;  // a maker's series has no car
  Ref<SceneObject> Showcase, Emblem;
  Vector2 BigWindowSize{0};
  float LogoScale = 0.3f, CarScale = 1;

  // Null when nothing is featured: the window then still appears, but without either picture.
  const FeatureCarConfig* mFeature = nullptr;
  std::string mLogoAsset;  // as it was asked for: by the end, another car may be featured
  bool mIsLoadingLogo = false, mIsHidden = true;

  FIELDS(PopUpDialogue, Car, Logo, Background, Showcase, Emblem, BigWindowSize, LogoScale, CarScale)
};
COMPONENT(PopUpFeatureCar)

static void Move(SceneObject* object, Vector2 by) {
  object->SetLocalPosition(object->LocalPosition() + Vector3(by, 0));
}

void PopUpFeatureCar::Setup(std::shared_ptr<const PopUp> popUp) {
  // IsBig is read here because the next line moves popUp away and leaves it empty.
  if (popUp->IsBig) AdjustForBig();
  PopUpDialogue::Setup(std::move(popUp));
  ShowWindow(false);
  Emblem->SetActive(false);
  mFeature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!mFeature) return;
  if (Car) FeatureCarSnapshot::Generate();
  RequestLogo(*mFeature);
}

// All the room that it gains goes to the text.
void PopUpFeatureCar::AdjustForBig() {
  // Taken before the pane's size is overwritten. If it grows from 4 x 3 to 5 x 4, more is {1, 1}:
  // the pane shifts by {-0.5, 0.5}, the showcase and title rise by 0.5, the buttons sink by 0.5
  // and the body gets 1 more in height.
  const Vector2 more = BigWindowSize - Vector2(WindowPane->Width, WindowPane->Height);
  WindowPane->Width = BigWindowSize.x;
  WindowPane->Height = BigWindowSize.y;
  BodyHeight += more.y;
  Move(WindowPane->Owner(), {-more.x / 2, more.y / 2});
  for (SceneObject* above : {&*Showcase, Title->Owner()}) Move(above, {0, more.y / 2});
  Move(ButtonHolder, {0, -more.y / 2});
}

// Switches the parts one by one and leaves the popup's own object alone, since OnFrame has to go
// on running to end the wait. The emblem has its own switch: Setup turns it off and LogoLoaded
// turns it on.
void PopUpFeatureCar::ShowWindow(bool show) {
  mIsHidden = !show;
  for (SceneObject* part :
       {WindowPane->Owner(), Title->Owner(), BodyText->Owner(), &*ButtonHolder, &*Showcase})
    part->SetActive(show);
}

// ---- Its pictures

void PopUpFeatureCar::RequestLogo(const FeatureCarConfig& feature) {
  const CarInfo& car = *CarDatabase::Instance().GetCar(feature.Car);
  const Manufacturer* maker =
      ManufacturerDatabase::Instance().Get(car.CategoryID.empty() ? car.ManufacturerID : car.CategoryID);
  // mIsLoadingLogo is still false here, so OnFrame won't wait for a logo that was not asked for.
  if (!maker) return;
  mLogoAsset = maker->logo;
  // Set before the request, so that a callback from within the call can clear it. Set afterwards,
  // it would stay true and the window would stay hidden.
  mIsLoadingLogo = true;
  if (!AssetProviderClient::Instance().RequestAsset(mLogoAsset, {this, &PopUpFeatureCar::LogoLoaded}, this))
    mIsLoadingLogo = false;
}

void PopUpFeatureCar::LogoLoaded(const std::string&, const BundlePtr& bundle) {
  mIsLoadingLogo = false;
  // The flag above is cleared first, so that a failed load ends the wait too.
  if (!bundle || IsDestroyed()) return;
  const Asset<Texture> picture = bundle->Load<Texture>(bundle->Entries().size() > 1 ? 1 : 0);
  if (!picture) return;
  Emblem->SetActive(true);
  // The feature's own factor and offsets count just for a series: with a LogoScale of 0.3 and a
  // factor of 2 the logo is shown at 0.6, and beside a car at 0.3.
  Logo->Show(picture, Car ? LogoScale : LogoScale * mFeature->ManufacturerPopupLogoScale);
  if (!Car)
    Move(Logo->Owner(), {mFeature->ManufacturerPopupLogoOffsetX, mFeature->ManufacturerPopupLogoOffsetY});
}

void PopUpFeatureCar::OnDestroy() {
  if (mLogoAsset.empty() || !AssetProviderClient::Instantiated()) return;
  AssetProviderClient::Instance().ReleaseAsset(mLogoAsset, this);
}

// Shifts the car from wherever it stands, so a second call would shift it again. OnFrame calls it
// once, before Enter reads the car's place.
void PopUpFeatureCar::ShowCar() {
  const Asset<Texture> picture = mFeature ? FeatureCarSnapshot::Load() : nullptr;
  Car->Owner()->SetActive(static_cast<bool>(picture));
  if (!picture) return;
  Car->Show(picture, FeatureCarSnapshot::Scale() * mFeature->PopupCarScale * CarScale);
  Move(Car->Owner(), {mFeature->PopupCarOffsetX, mFeature->PopupCarOffsetY});
}

// ---- Its entrance

void PopUpFeatureCar::OnFrame() {
  if (!mIsHidden) return PopUpDialogue::OnFrame();
  if (mIsLoadingLogo || (Car && FeatureCarSnapshot::Generating())) return;
  if (Car) ShowCar();
  // Clears mIsHidden, so the next frame goes to the dialogue and the entrance is not started
  // twice.
  ShowWindow(true);
  StartRoutine(Enter());
}

Routine PopUpFeatureCar::Enter() {
  std::vector<TimedMove> moves = {
      {.Length = 0.4f, .Apply = Tween::Fade(Background, 0, 1)},
      {.Length = 0.5f, .Ease = Tween::BackOut, .Apply = Tween::Scale(Emblem, 0.2f, 1)}};
  if (Car) {
    // This already includes the feature's offset. It is where the slide ends, and it begins 0.9
    // further left: a car at x = 1 comes in from 0.1.
    const Vector3 place = Car->Owner()->LocalPosition();
    moves.push_back({.Length = 0.25f, .Apply = Tween::Fade(Car, 0, 1)});
    moves.push_back({.Length = 0.55f,
                     .Ease = Tween::BackOut,
                     .Apply = Tween::Slide(Car->Owner(), place - Vector3(0.9f, 0, 0), place)});
  }
  co_await Tween::Play(std::move(moves));
}
