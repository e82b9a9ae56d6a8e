/*
 * Sets the cars on the line, plays the intro and moves to precountdown when it ends or is cut
 * short. Enter prepares everything; after that FixedUpdate holds still while the overlay fades,
 * starts the chatter once and watches for a press. The end of the sequence and a press both just
 * set mSwitchToPreCountdown, and FixedUpdate alone changes the state. The listener by the line and
 * the lowered engines outlast Exit, until EndStartLineAudio is called.
 */
#include "race_scene/states/race_state_enter.h"

#include "audio/audio_manager.h"
#include "core/timing_manager.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "engine/sound/audio_listener.h"
#include "guidance/feature_car_prompts.h"
#include "handover/frontend.h"
#include "handover/game_systems.h"
#include "handover/guidance.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/effects/race_lights_manager.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_banner.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/chatter.h"
#include "race_scene/states/race_tyre_smoke.h"
#include "race_scene/strip/race_crowds_manager.h"
#include "race_scene/strip/race_environment_settings.h"
#include "social/screenshot_capture.h"
#include "ui/stack/scene_load_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

constexpr const char* kListenerByTheLine = "Audio Listener By Start Line";
constexpr float kEnginesHeldBack = 0.5f;

// Asked once to start the sound and again to change its volume, so the answer must stay the same
// in between: the setting and the kind of event may not change during the intro.
const char* Ambience() {
  if (!RaceEnvironmentSettings::Instance()->IsInTown) return AudioEvent::Airfield_Wind;
  return RaceEventInfo::Instance().IsOnlineEvent() ? AudioEvent::Ambience_Fair : AudioEvent::Ambience_Casino;
}

void LetCameraListen(bool listens) {
  if (const Ref ear = Camera::Main()->Get<AudioListener>()) ear->SetEnabled(listens);
}

bool DeservesLongIntro() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // A lesson counts even without an event; otherwise a null event means the short intro.
  return Ask::IsInLesson() ||
         (event && (event->IsCrewBattle() || event->IsLadderFinal() || event->IsLadderSemiFinal() ||
                    event->IsHighStakesEvent() || event->IsFeatureCarEvent() || event->IsOnlineEvent()));
}

void WakeStrip() {
  if (const Ref lights = RaceLightsManager::IfThere()) lights->ResetScene();
  if (const Ref crowds = RaceCrowdsManager::IfThere()) crowds->StartFlashes();
  RaceStateEnter::ShowCrowds(false);
}

}  // namespace

void RaceStateEnter::Enter() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (event && event->IsFeatureCarEvent() && FeatureCarPrompts::ShouldCaptureFeatureCarRaceScreenshot())
    ScreenshotCapture::LoadScreenGrabber();
  else
    ScreenshotCapture::FreeScreenGrabber();  // of a race that was given up
  SceneLoadManager::Instance().CompleteLoadingScene(true);
  RaceController::ResetTime();
  PlaceCars();
  RaceTyreSmoke::SetUp();
  ResetAudio();
  RaceHUDController::Instance()->Banner->Show();
  WakeStrip();
  PlayIntro();
  TimingManager::Stop();
  if (const Ref flag = QuibsFlag::IfThere()) flag->Hide();
  // A restart comes through Enter again, and a switch left set would skip its intro.
  mDoneChatter = mSwitchToPreCountdown = false;
  RaceHUDManager::Instance()->EnableVignette(true);
  RaceCarAudio::PreRaceQuiet();
  Controller().PauseOnLowBattery(true);
  CleanDownManager::Instance()->OnRaceStateEnter();
}

// Nose to nose, whatever their lengths.
void RaceStateEnter::PlaceCars() {
  const Ref strip = RaceEnvironmentSettings::Instance();
  const Ref local = CompetitorManager::Instance()->LocalCompetitor();
  const auto place = [&](RaceCompetitor& competitor, const SceneObject& marker) {
    // Half the difference in length, as a shorter car lacks half of it at each end. With a local
    // car of 4.6 and an opponent of 4.0, the opponent moves 0.3 along z; a longer one moves the
    // other way. For the local car itself it is 0.
    const float shorterBy =
        local->CarVisuals->BodyBounds().Size().z - competitor.CarVisuals->BodyBounds().Size().z;
    competitor.SceneObject->SetRotation(marker.Rotation());
    competitor.RaceCar->ResetPhysics(marker.Position() + Vector3(0, 0, shorterBy * 0.5f));
    competitor.ResetDriver();
  };
  place(*local, *strip->HumanStartPosition);
  // A race without an opponent places just the one car.
  if (const Ref other = CompetitorManager::Instance()->OtherCompetitor())
    place(*other, *strip->AiStartPosition);
}

void RaceStateEnter::ResetAudio() {
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList())
    if (competitor->RaceCarAudio) competitor->RaceCarAudio->Reset();
  RaceCarAudio::FadeUpBeforeRace();
  const Ref audio = AudioManager::Instance();
  audio->FadeMusic(0, audio->RaceStartMusicFadeDuration, 0);
  // The camera's ear is shut before the other one is added, so that the two don't listen together.
  LetCameraListen(false);
  // No pointer is kept: EndStartLineAudio finds the object again by its name, so both must use the
  // same constant.
  auto* ear = new SceneObject(kListenerByTheLine);
  ear->SetPosition({6.3f, 1.6f, 1.4f});
  ear->SetLocalEuler({11.9f, 250.2f, 0});
  ear->Add<AudioListener>();
  // A change relative to the present volume, not a setting. Each call here needs one of
  // EndStartLineAudio, and no more, or the engines stay too quiet or get too loud.
  AudioManager::AdjustEngineVolume(-kEnginesHeldBack);
  AudioManager::PlaySound(Ambience(), 0.25f);
}

void RaceStateEnter::EndStartLineAudio() {
  // Destroyed at once, so it is gone before the camera listens again.
  DestroyNow(World::Find(kListenerByTheLine));
  LetCameraListen(true);
  AudioManager::AdjustEngineVolume(kEnginesHeldBack);
  AudioManager::SetVolume(Ambience(), 1);
}

void RaceStateEnter::ShowCrowds(bool show) {
  // Only the drawing is switched; the crowd's object stays as it is. A strip may have no crowd.
  if (const Ref crowds = RaceEnvironmentSettings::Instance()->Crowds)
    crowds->Get<Renderer>()->SetEnabled(show);
}

void RaceStateEnter::PlayIntro() {
  const Ref sequences = SequenceManager::Instance();
  const bool hasOpponent = CompetitorManager::Instance()->OtherCompetitor() != nullptr;
  sequences->PlaySequence(hasOpponent ? "PreLights" : "PreLights1Car", false, DeservesLongIntro());
  // Undone in Exit, so every Enter needs its Exit, or the handler would be added twice.
  sequences->OnSequenceEnd.Add(this, &RaceStateEnter::PreLightsSequenceEnd);
}

void RaceStateEnter::PreLightsSequenceEnd() {
  mSwitchToPreCountdown = true;
}

void RaceStateEnter::FixedUpdate() {
  // An intro that ends during the fade isn't lost: its flag waits until the overlay is through.
  if (Ask::IsOverlayFading()) return;
  CompetitorManager::Instance()->UpdateEnterStateFixedUpdate();
  const RaceEventInfo& race = RaceEventInfo::Instance();
  // Presses count from the step after the chatter has started. A test run has no chatter and
  // leaves mDoneChatter false, so there the switch comes from the end of the sequence.
  if (mDoneChatter) {
    if (Controller().AnyPress()) mSwitchToPreCountdown = true;
  } else if (!race.IsTestRun) {
    mDoneChatter = true;
    Chatter::PreRace({&Controller(), &RaceController::OnTauntDismiss}, race.CurrentEvent);
  }
  if (mSwitchToPreCountdown) mMachine.SetState(RaceStateEnum::precountdown);
}

void RaceStateEnter::Exit() {
  // The end of a later sequence would otherwise still reach this state.
  SequenceManager::Instance()->OnSequenceEnd.Remove(this, &RaceStateEnter::PreLightsSequenceEnd);
}
