// The dealer introduces a feature car, or all those of a maker, while the camera films it.
#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "handover/dealer.h"
#include "handover/game_systems.h"
#include "race_scene/cameras/sequence_manager.h"
#include "screens/showroom/cutscenes/showroom_cutscene.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "texts/localisation_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"

// Controller picks the feature car and sets up the room, and the subclass's Introduce does the
// telling. An Introduce uses the helpers in a fixed order: LoadCar, StartFilm, the texts, EndFilm
// and last HandOver.
class FeatureCarCutscene : public ShowroomCutscene {
 public:
  void OnDeactivate() override;

 protected:
  virtual Routine Introduce(FeatureCarConfig* feature) = 0;

  Routine LoadCar(const FeatureCarConfig* feature, float scale);
  // The sequence is looked up by name on each call. PauseBetweenShots is state on the sequence
  // itself, set by one Introduce and read again in EndFilm.
  static Ref<ShotSequence> Film() {
    return SequenceManager::Instance()->GetSequence("Showroom_Feature_Car_Sequence");
  }
  static void StartFilm();
  Routine EndFilm();
  // The caller passes the profile flag itself as seen, so each cutscene decides which one is
  // marked.
  static void HandOver(const FeatureCarConfig& feature, ShowroomMode mode, bool& seen);

 private:
  Routine Controller() override;
};

class ShowroomFeatureCarCutsceneScreen : public FeatureCarCutscene {
 public:
  ScreenKey ID() const override { return ScreenID::ShowroomFeatureCarCutscene; }

 private:
  Routine Introduce(FeatureCarConfig* feature) override;
};

class ShowroomManufacturerFeatureCarCutsceneScreen : public FeatureCarCutscene {
 public:
  ScreenKey ID() const override { return ScreenID::ShowroomManufacturerFeatureCarCutscene; }

 private:
  Routine Introduce(FeatureCarConfig* feature) override;
};

COMPONENT(ShowroomFeatureCarCutsceneScreen)
COMPONENT(ShowroomManufacturerFeatureCarCutsceneScreen)

// ---- What the two share

Routine FeatureCarCutscene::Controller() {
  // An override in the handover goes before the current feature car. With neither, the script ends
  // at once and Run goes back.
  FeatureCarConfig* feature = Handover::Dealer.CutsceneFeatureCarOverride;
  if (!feature) feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) co_return;
  SceneManagerShowroom::Instance()->SetupFeatureCarShowroomTemplateAndBunting();
  co_await Introduce(feature);
}

void FeatureCarCutscene::OnDeactivate() {
  GameSystems::KickbackDisabled = false;
  // The override holds for one showing. Left in place, it would also decide the car of the next
  // cutscene.
  Handover::Dealer.CutsceneFeatureCarOverride = nullptr;
  ShowroomCutscene::OnDeactivate();
}

Routine FeatureCarCutscene::LoadCar(const FeatureCarConfig* feature, float scale) {
  // The wait must come first: the visuals and the object used below belong to the car that has
  // been switched in, not to the one requested.
  co_await AwaitCar(CarDatabase::Instance().GetCar(feature->Car));
  const Ref room = SceneManagerShowroom::Instance();
  room->CurrentCarVisuals()->SetCurrentColorIndex(feature->PopupCarColorIndex);
  room->CurrentCar()->SetLocalScale(scale);
  // Staging comes after the colour index, because it applies the livery again and shows the car
  // restored.
  room->SetSide(true);
}

void FeatureCarCutscene::StartFilm() {
  // While the room's own camera is at the back, IsCarOutOfSight holds, so a later LoadCar can
  // switch cars as soon as everything has loaded.
  ShowroomCameraManager::Instance()->EnableBack();
  SequenceManager::Instance()->PlaySequence(Film(), true);
}

Routine FeatureCarCutscene::EndFilm() {
  SequenceManager::Instance()->StopSequence();
  // The exchange reads the flag and clears it in one step, so that the next cutscene to use this
  // film doesn't pause between its shots.
  if (!std::exchange(Film()->PauseBetweenShots, false))
    co_await FadeQuad::FadeToBlack();  // a pause is black already
}

void FeatureCarCutscene::HandOver(const FeatureCarConfig& feature, ShowroomMode mode, bool& seen) {
  ShowroomCameraManager::Instance()->ForceFrontCameraNow(true);
  // The request in LoadCar set Loading. It is cleared by hand here, since the camera is forced to
  // the front without ReadyToTransitionToFront.
  SceneManagerShowroom::Instance()->Loading = false;
  // A preview leaves the profile as it was, so the player still gets the real showing.
  if (!VexaScreenManager::IsPreview()) seen = true;
  Handover::Dealer.ScreenMode = mode;
  Handover::Dealer.LastSelectedCar = feature.Car;
  Handover::Dealer.LastColorIndex = feature.PopupCarColorIndex;
}

// ---- One car

Routine ShowroomFeatureCarCutsceneScreen::Introduce(FeatureCarConfig* feature) {
  co_await LoadCar(feature, FeatureCarController::FeatureCarShowroomScale(feature->Car));
  StartFilm();
  // The texts may promise the car that follows. For the last one they are filled with a discount
  // of 0 and the word "nothing".
  const FeatureCarConfig* next = FeatureCarController::FeatureBeside(*feature, 1);
  const int discount = next ? next->BestDiscount() : 0;
  const std::string name = next ? CarDatabase::Instance().GetCarNiceName(next->Car) : "nothing";
  // Each line waits for its pause and then stays for its duration: 1 + 4.5, 0.5 + 4.5 and 0.5 + 5
  // make 16 seconds in all.
  const struct {
    float Pause;
    TextId Text;
    Ref<SceneObject> Anchor;
    float Duration;
  } lines[] = {{1, feature->DealerIntroString1, Anchor1, 4.5f},
               {0.5f, feature->DealerIntroString2, Anchor2, 4.5f},
               {0.5f, feature->DealerIntroString3, Anchor3, 5}};
  for (const auto& line : lines) {
    co_await Seconds(line.Pause);
    co_await Say(LocalisationManager::Format(line.Text, discount, name), line.Anchor, line.Duration);
  }
  co_await EndFilm();
  FeatureCarProfileData& record = feature->GetProfileData();
  // An override can bring in a car other than the current one. That one is marked as a future
  // introduction, so its own tutorial flag stays unset.
  const bool isCurrent = feature == FeatureCarController::GetCurrentFeatureCarConfig();
  HandOver(*feature, ShowroomMode::FeatureCar,
           isCurrent ? record.SeenTutorial : record.SeenFutureFeatureIntro);
}

// ---- All of a maker's, one in each shot

Routine ShowroomManufacturerFeatureCarCutsceneScreen::Introduce(FeatureCarConfig* feature) {
  constexpr int kLastShotThatPauses = 2;
  const Ref film = Film();
  // Set before the film starts, since the loop below relies on the film pausing after a shot to
  // change the car.
  film->PauseBetweenShots = true;
  const auto features = FeatureCarController::GetManufacturerFeatures(feature->ManufacturerFeature);
  int number = 0;
  for (const FeatureCarConfig* shown : features) {
    co_await LoadCar(shown, shown->ShowroomCarScale);
    if (++number == 1) {
      StartFilm();
    } else {
      // At shot 2 the count goes back to -1, so that a step of one lands on shot 0. The film can
      // then serve more cars than it has shots that pause.
      if (film->CurrentShot == kLastShotThatPauses) film->CurrentShot = -1;
      film->UnPause();
    }
    co_await Seconds(0.5f);
    // The key takes the car's place, counted from 1, and the maker in capitals: the second car of
    // "Maker" gives TEXT_FMCAR_DEALER_INTRO_2_MAKER_GROUP.
    const std::string text =
        Format("TEXT_FMCAR_DEALER_INTRO_{0}_{1}_GROUP", number, ToUpper(feature->ManufacturerFeature));
    co_await Say(LocalisationManager::Translate(text), Anchor1, 4);
    // The next car is loaded only once the shot has ended, however long the text took.
    co_await Until([film] { return film->Paused; });
  }
  co_await EndFilm();
  // The loop leaves the maker's last car in the room, while HandOver records this feature as the
  // last one selected. Loading it again makes the two agree.
  co_await LoadCar(feature, feature->ShowroomCarScale);
  HandOver(*feature, ShowroomMode::ManufacturerFeatureCars, feature->GetProfileData().SeenTutorial);
}
