// How the two rivals come onto the screen. The template has everything where it comes to rest. A move's Apply only
// poses, so that all can be put at their start or at their end; sounds, sparks and shakes stand in OnBegin and OnEnd.
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/draw/particles.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "handover/online.h"
#include "screens/online/versus/multiplayer_versus_screen.h"
#include "screens/online/versus/player_box.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/panels/car_stats_elem.h"

using Versus = MultiplayerVersusScreen;

namespace {

constexpr float kStageWidth = 6.3f;

// To where it stands now. It isn't there before it begins to move.
std::function<void(float)> ComeIn(Ref<SceneObject> object, Vector3 from, float fromScale = 1) {
  // The place of rest is read when the move is built, so build it while the object stands where
  // the template has it; after a Pose(0) the starting place would pass for the rest. With -2.2 in
  // y, share 0.5 puts it 1.1 below.
  return [=, rest = object->LocalPosition()](float share) {
    const float scale = glm::mix(fromScale, 1.0f, share);
    object->SetActive(share > 0);
    object->SetLocalPosition(rest + (1 - share) * from);
    object->SetLocalScale({scale, scale, 1});
  };
}

void PlayAllBelow(SceneObject& parent) {
  for (ParticleSystem* sparks : parent.GetAllBelow<ParticleSystem>()) sparks->Play();
}

}  // namespace

// The routine is stopped before the pose, or its next step would move things off the start again.
// Pose(0) also halts the starburst.
void Versus::SetToStart() {
  StopRoutine("Intro");
  StopCameraShake();
  mStarburstRotation = 0;
  Pose(0);
}

void Versus::StartAnimations() {
  if (!StartAsFinished) return void(StartRoutine(PlayIntro(), "Intro"));
  Pose(1);  // bubbles point at things
  // Pose runs no OnBegin, so the buttons, which the intro sets up as they begin to slide in, are
  // set up here.
  SetupButtonState();
  SetToFinished();
}

// The buttons come to rest last, 1.46 + 0.5 = 1.96 seconds into the entrances, and only after that
// does the state change.
Routine Versus::PlayIntro() {
  co_await Tween::Play(Clash());
  co_await NextFrame();
  PaperCreaseGroup->SetActive(true);
  co_await Tween::Play(mEntrances);
  SwitchState(ScreenState::PlayerInteraction);
}

void Versus::SetToFinished() {
  StopRoutine("Intro");
  Pose(1);
  // Reading the flag clears it, so the bubble comes up once for each time it is raised.
  if (std::exchange(Handover::ShouldDisplayDifficultyDecreasedBubble, false))
    ShowBubble("TEXT_TUTORIAL_MESSAGE_VERSUS_SCREEN_DIFFICULTY_DECREASED", *DifficultySpriteText, 0.14f,
               0.5f);
  SwitchState(ScreenState::PlayerInteraction);
}

void Versus::RestartAnimationSequence() {
  SetToStart();
  StartRoutine(PlayIntro(), "Intro");
}

void Versus::Pose(float share) {
  // The clash can be built anew, for its Apply holds no place of rest; the entrances do, and so
  // the kept ones are posed. Moves that are mere sounds have no Apply, and calling an empty
  // function would throw.
  Clash().Apply(share);
  for (const TimedMove& move : mEntrances)
    if (move.Apply) move.Apply(share);
  // Creases and starburst go on together at share 1, and off at anything less.
  PaperCreaseGroup->SetActive(mRotatesStarburst = share == 1);
}

// ---- The moves

TimedMove Versus::Clash() {
  const auto close = [this](float share) {
    mBackgroundsIn = share;
    LayOut();
  };
  const auto meet = [this] {
    Hit(BackgroundClashFlashCurve, 0.25f, 0.05f, 1);
    PlayAllBelow(*BackgroundSparks);
  };
  return {.Length = 0.33f,
          .Apply = close,
          .OnBegin = Tween::Plays(AudioEvent::Versus_CurtainSlam),
          .OnEnd = meet};
}

// Their delays count from the clash.
std::vector<TimedMove> Versus::Entrances() {
  const auto offerButtons = [this] {
    SetupButtonState();
    AudioManager::PlaySound(AudioEvent::Versus_ButtonSlide);
  };
  std::vector<TimedMove> moves{
      {.Delay = 0.25f, .OnBegin = Tween::Plays(AudioEvent::Frontend_GarageToMap)},
      {.Delay = 0.53f,
       .Length = 0.5f,
       .Ease = Easing::ExpoOut,
       .Apply = ComeIn(DifficultySpriteText->Owner(), {0, -2.2f, 0})},
      {.Delay = 0.7f, .OnBegin = Tween::Plays(AudioEvent::Versus_VsSlam)},
      Slam(),
      {.Delay = 1.46f,
       .Length = 0.5f,
       .Ease = Tween::BackOut,
       .Apply = ComeIn(Buttons, {0, -1.25f, 0}),
       .OnBegin = offerButtons},
  };
  AddEntranceOf(*Player1Box, -1, moves);
  AddEntranceOf(*Player2Box, 1, moves);
  AddRaceTeams(moves);
  return moves;
}

// `side` is -1 on the left.
void Versus::AddEntranceOf(PlayerBox& box, float side, std::vector<TimedMove>& moves) {
  // Half the wider of screen and stage: 4 units to the left for player 1 on a screen of 8, and
  // never less than 3.15.
  const Vector3 outside(side * std::max(ScreenSizeInUnits().x, kStageWidth) / 2, 0, 0);
  const auto driveIn = [this, &box, comeIn = ComeIn(box.CarSnapshotSprite->Owner(), outside)](float share) {
    // Read before comeIn switches the car on, so the sparks start once, as the drive begins. The
    // test for less than 1 keeps them out when Pose(1) puts the car straight at its end.
    const bool wasThere = box.CarSnapshotSprite->Owner()->IsActive();
    comeIn(share);
    if (!wasThere && share > 0 && share < 1 && !ParticlesDisabled) box.Sparks->Play();
  };
  const auto tearOpen = [&box](float share) {
    // The mask slides from 1 to -0.1 and stands at 0.45 halfway. Stats and points hang on the
    // share too, so that posing at 0 hides them and at 1 shows them.
    box.TierRPBackground->OwnMaterial()->SetTextureOffset("_Mask", {1 - 1.1f * share, 0});
    box.CarStatsElem->Show(share >= 0.45f);
    box.RpText->SetShown(share >= 0.8f);
  };
  moves.push_back({.Delay = 0.2f, .Length = 0.6f, .Ease = Easing::ExpoOut, .Apply = driveIn});
  moves.push_back(
      {.Delay = 0.4f, .Length = 0.3f, .Ease = Tween::BackOut, .Apply = ComeIn(box.PlayerPanel, outside)});
  moves.push_back({.Delay = 0.63f, .Length = 0.2f, .Apply = tearOpen});
}

// Pair by pair, from the outside in, as cards are slapped on a table.
void Versus::AddRaceTeams(std::vector<TimedMove>& moves) const {
  constexpr std::array kFromTheLeft{eCarConsumables::PRAgent, eCarConsumables::Tyre, eCarConsumables::Nitrous,
                                    eCarConsumables::EngineTune};
  constexpr float kEach = 0.15f;
  for (size_t i = 0; i < kFromTheLeft.size(); ++i) {
    const float delay = 0.63f + kEach * static_cast<float>(i);
    moves.push_back({.Delay = delay, .OnBegin = Tween::Plays(AudioEvent::Multiplayer_CardPlace)});
    // The second row is read backwards: PRAgent of player 1 comes with EngineTune of player 2 at
    // 0.63, and the reverse pair last, at 1.08. The 3 is the last index of the four.
    for (const Sprite* icon :
         {&Player1Box->IconOf(kFromTheLeft[i]), &Player2Box->IconOf(kFromTheLeft[3 - i])})
      moves.push_back(
          {.Delay = delay, .Length = kEach, .Apply = ComeIn(icon->Owner(), {-0.2f, -3.5f, -0.1f}, 8)});
  }
}

// It has come three quarters of its way when it hits, and the flash hides the rest.
TimedMove Versus::Slam() {
  const auto fall = [this, comeIn = ComeIn(VSGraphic->Owner(), Vector3(0), 6)](float share) {
    // Just before the hit the scale is down from 6 to 2.25 and the opacity near 0.75; at share 1
    // both jump to 1.
    VSGraphic->Tint.A = share < 1 ? 0.75f * share : 1;
    comeIn(VSGraphic->Tint.A);
  };
  const auto hit = [this] {
    Hit(VSSymbolSmashFlashCurve, 0.75f, 0.1f, 2);
    AudioManager::PlaySound(AudioEvent::Frontend_FlashBulb);
    PlayAllBelow(*VSSparks);
    mRotatesStarburst = true;
  };
  return {.Delay = 0.93f, .Length = 0.35f * 0.75f, .Apply = fall, .OnEnd = hit};
}

// The duration is the shake's alone. mShake takes force, duration and frequency, another order
// than here, and the compiler can't tell three floats apart.
void Versus::Hit(const Curve& flash, float duration, float pushFrequency, float pushForce) {
  ScreenFlash->SetExplosionCurve(flash);
  ScreenFlash->StartFlashAnimation();
  mShake.Start(CameraShakeCurve, pushForce, duration, pushFrequency);
}

// ---- In every frame

// Each background hangs from its edge of the screen, and reaches a little beyond the middle.
void Versus::LayOut() {
  constexpr float kWithOverlap = 1.117f, kWay = 5;
  const Vector2 screen = ScreenSizeInUnits();
  const float half = std::max(screen.x / 2, BackgroundScaleThreshold);
  // On a screen 5 units wide the half is 2.85, so each background rests 0.35 outside its edge, and
  // its width of 3.18 still carries it 0.33 past the middle.
  const float outwards = half - screen.x / 2 + kWay * (1 - mBackgroundsIn);
  for (const auto& [background, side] :
       {std::pair(BackgroundLeft, -1.0f), std::pair(BackgroundRight, 1.0f)}) {
    background->SetShown(mBackgroundsIn > 0);
    background->SetSize(half * kWithOverlap, screen.y);
    background->OwnMaterial()->SetFloat("_Width", half * kWithOverlap);
    SceneObjectHelper::SetLocalX(background->Owner(), side * outwards);
  }
  for (Sprite* border : {TopBorder, BottomBorder}) {
    border->SetWidth(screen.x + 0.4f);
    border->Window = {0, 0, border->Width() * kPixelsPerUnit, border->Height() * kPixelsPerUnit};
  }
  const float scale = std::min(screen.x / kStageWidth, 1.0f);
  Stage->SetLocalScale({scale, scale, 1});
}

void Versus::TurnStarburst() {
  if (mRotatesStarburst)
    mStarburstRotation = Repeat(mStarburstRotation + degreesPerSecond * Time::Delta(), 360.0f);
  // Written even while nothing turns, so that the 0 from SetToStart reaches the materials.
  for (Sprite* background : {BackgroundLeft, BackgroundRight})
    background->OwnMaterial()->SetFloat("_RotationAmount", mStarburstRotation);
}
