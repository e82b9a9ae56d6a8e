/*
 * Shows a car's name and its badge on a bar, and hides them for a moment while they change to
 * another car. Callers set mTarget, and DoAnimCheck compares it with mCurrent to choose a
 * movement. OnFrame tucks the parts in, lets TriggerValueSwap put the target on show while they
 * are hidden, and brings them out again. Back at STILL it checks once more, so a target that was
 * set on the way isn't lost.
 */
#include "widgets/bars/car_name_stats.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_stats_calculator.h"
#include "core/scene/scene_object_helper.h"
#include "core/scene/template_placeholder.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/nav_bar_animation_manager.h"
#include "widgets/panels/car_stats_elem.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(CarNameStats)

using namespace SceneObjectHelper;

namespace {

constexpr float kTimeIn = 0.2f, kTimeOut = 0.8f;
// The name sinks through the plate's lower edge, and the badge rises under the bar.
constexpr float kNameTuckedIn = -0.18f, kBadgeTuckedIn = 0.21f, kEdge = 0.11f;

bool HasBoughtFirstCar() {
  return PlayerProfile::Active() && Player().HasBoughtFirstCar;
}

}  // namespace

void CarNameStats::OnCreate() {
  NavBarAnimationManager::Instance()->Subscribe(Owner());
  CarStatsCalculator::NewPPIndexCalculated.Add(this, &CarNameStats::CallbackFromCarStats);
}

Ref<CarStatsElem> CarNameStats::Badge() const {
  return CarStatsElemHolder->GetBehaviourOnTemplate<CarStatsElem>();
}

// ---- Whether it is seen

void CarNameStats::Show(bool show) {
  const bool isSeen = show && mHaveACar;
  Owner()->SetActive(isSeen);
  // The racing sprite stands in whenever the name isn't seen, so the two aren't shown together.
  if (CommonUI::IfThere()) CommonUI::Instance()->NavBar()->ShowRacingSprite(!isSeen);
}

void CarNameStats::ShowAsScreenWants() {
  const VexaScreen* screen = BarPlaces::LiveScreen();
  Show(screen && screen->ShowCarName);
}

void CarNameStats::OnScreenChanged(ScreenKey newScreen) {
  // Reaching the player list counts as having a car. The splash screen takes that back as long as
  // no first car has been bought.
  if (newScreen == ScreenID::PlayerList) mHaveACar = true;
  if (newScreen == ScreenID::Splash && !HasBoughtFirstCar()) mHaveACar = false;
  ShowAsScreenWants();
  mScreen = newScreen;
}

// ---- What it says

void CarNameStats::Reset(const std::string& carName, eCarTier tier, int performanceIndex) {
  mTarget = {carName, tier, performanceIndex};
  DoAnimCheck();
  ShowAsScreenWants();
}

void CarNameStats::SetShortStatBarTextForTuning(const std::string& carName, eCarTier tier,
                                                int performanceIndex) {
  // While tuning, the name rests at 0 and Pose moves only the badge, until the movement has ended.
  mIsTuning = true;
  SetLocalY(TxtCarName->Owner(), 0);
  // The share of the way out that is left becomes the share of the way in that is done. At 0.4 of
  // 0.8 seconds out, it goes on at 0.1 of 0.2 seconds in.
  if (mState == AnimState::GOINGOUT || mState == AnimState::NAMEOUT)
    mTime = (kTimeOut - mTime) / kTimeOut * kTimeIn;  // it turns round where it is
  // Set before Reset, so that DoAnimCheck finds a movement under way and doesn't start it from the
  // beginning.
  mState = AnimState::GOINGIN;
  Reset(carName, tier, performanceIndex);
}

void CarNameStats::CallbackFromCarStats(const std::string& carName, eCarTier tier, int index, float) {
  SetShortStatBarTextForTuning(carName, tier, index);
}

// Tier and index stay as they were, so that from a standstill only the name moves.
void CarNameStats::SetForLongName(const std::string& carName) {
  mTarget.Name = carName;
  DoAnimCheck();
}

void CarNameStats::DoAnimCheck() {
  if (!mHaveACar) {
    // Until there is a car, nothing moves. The first one is revealed once it has been bought, or
    // at once in the showroom.
    if (HasBoughtFirstCar() || BarPlaces::CurrentScreen() == ScreenID::Showroom) RevealCarName();
    return;
  }
  // A movement under way isn't disturbed: its swap takes whatever mTarget holds by then, and
  // OnFrame calls this again at the end.
  if (mState != AnimState::STILL) return;
  const bool sameName = LocalisationManager::TranslateUnless(false, mCurrent.Name) ==
                        LocalisationManager::TranslateUnless(false, mTarget.Name);
  const bool sameTier = mCurrent.Tier == mTarget.Tier;
  // If only the index differs, the number changes on the spot. If only the name differs, the name
  // moves alone; in all other cases both parts move.
  if (sameName && sameTier) return TriggerValueSwap();
  Begin(sameTier && mCurrent.Index == mTarget.Index ? AnimState::NAMEIN : AnimState::GOINGIN);
}

void CarNameStats::RevealCarName() {
  // There is no old car to tuck in, so the values are put in place at once and only the way out is
  // played. Begin comes before Pose, which goes by mState, and Pose(1) hides both parts in time
  // for the first frame.
  TriggerValueSwap();
  Begin(AnimState::GOINGOUT);
  mHaveACar = true;
  Pose(1);
}

void CarNameStats::TriggerValueSwap() {
  TxtCarName->Text = Trim(ToUpper(LocalisationManager::TranslateUnless(false, mTarget.Name)));
  Badge()->Set(mTarget.Tier, mTarget.Index);
  ShowTheCorrectColoursForClass(mTarget.Tier);

  const float gap = TxtCarName->WidthOf("W") / 2;
  // Badge, gap and name are centred as one group. With widths of 0.4, 0.1 and 0.7, half is 0.6:
  // the badge's middle is at -0.4, the name is placed at 0.6, and the plate reaches from -0.6 to
  // 0.6.
  const float half = To2DP((Badge()->Width() + gap + TxtCarName->Width()) / 2);
  SetLocalX(CarStatsElemHolder->Owner(), Badge()->Width() / 2 - half);
  SetLocalX(TxtCarName->Owner(), half);
  for (Sprite* middle : PlateMiddle->Owner()->GetAllBelow<Sprite>(true)) middle->SetWidth(2 * half);
  SetLocalX(PlateLeft->Owner(), -half);
  SetLocalX(PlateRight->Owner(), half);

  // Has to come before mCurrent takes over the target, or the names would be equal and the sound
  // would never play.
  if (mScreen == ScreenID::CarSelect && mCurrent.Name != mTarget.Name)
    AudioManager::PlaySound(AudioEvent::Frontend_CarArrived);
  mCurrent = mTarget;
}

void CarNameStats::ShowTheCorrectColoursForClass(eCarTier tier) {
  for (Sprite* sprite : SpritesToColour) sprite->Tint = UIColours::GetMainTierColour(tier);
}

// ---- How it moves

void CarNameStats::Begin(AnimState state) {
  mState = state;
  mTime = 0;
}

// At 1 the parts are hidden, and at 0 they rest in place.
void CarNameStats::Pose(float tuckedIn) {
  const bool onlyName = mState == AnimState::NAMEIN || mState == AnimState::NAMEOUT;
  if (onlyName || !mIsTuning) SetLocalY(TxtCarName->Owner(), tuckedIn * kNameTuckedIn);
  if (!onlyName) SetLocalY(CarStatsElemHolder->Owner(), tuckedIn * kBadgeTuckedIn);
}

void CarNameStats::OnFrame() {
  if (mState == AnimState::STILL) return;
  mTime += Time::Delta();
  if (mState == AnimState::GOINGIN || mState == AnimState::NAMEIN) {
    Pose(AnimCurveIn.At(mTime / kTimeIn));
    if (mTime < kTimeIn) return;
    // The way out is of the same kind as the way in, so that just the parts that were tucked in
    // come back.
    Begin(mState == AnimState::GOINGIN ? AnimState::GOINGOUT : AnimState::NAMEOUT);
    TriggerValueSwap();
  } else {
    Pose(1 - AnimCurveOut.At(mTime / kTimeOut));
    if (mTime < kTimeOut) return;
    // STILL has to be set before DoAnimCheck, which otherwise returns without looking at the
    // target.
    Begin(AnimState::STILL);
    mIsTuning = false;
    DoAnimCheck();
  }
}

// The edges at which both are cut off slide with the bar.
void CarNameStats::OnLateFrame() {
  const float height = Owner()->Position().y, half = GUICamera::ScreenWorldHeight() / 2;
  // The materials are touched only when the bar has moved since the last frame.
  if (std::exchange(mClippedAt, height) == height) return;
  // Heights are given as shares of half the view. At a height of 0.8 and a half of 1, the name is
  // cut off at 0.69 and the badge at 0.91.
  TxtCarName->OwnMaterial()->SetFloat("_ClipPosBelow", (height - kEdge) / half);
  Badge()->SetClipPos((height + kEdge) / half);
}
