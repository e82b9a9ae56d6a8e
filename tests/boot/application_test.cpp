// What happens to the game as a whole: it is put away, goes on, pauses and runs out of memory.
#include <gmock/gmock.h>

#include "audio/android_application_manager.h"
#include "boot/vexa_initialisation.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_bus.h"
#include "handover/race.h"
#include "platform/application_version.h"
#include "platform/ios_events.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/pause_game.h"
#include "support/pretended_scenes.h"
#include "support/test_game.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(PretendedScenes)

namespace {

using Texts = std::vector<std::string>;

TEST(ApplicationVersions, CompareByTheirNumbers) {
  // Parts are compared as numbers, and one that is left out counts as 0. Blanks and a plus sign do
  // no harm. A version that cannot be read is the lower one: in second place it gives 1, in first
  // place -1, even against itself, so swapping the two does not always turn the sign.
  const std::tuple<const char*, const char*, int> cases[] = {
      {"1.2", "1.2.0", 0}, {"1.10", "1.9", 1}, {"1.2", "1.10", -1},  {"", "1.0", -1},   {"1.0", "1..0", 1},
      {"2", "two", 1},     {"two", "two", -1}, {" 1 .+2", "1.2", 0}, {"2.0", "1.9", 1}, {"1.0", "", 1}};
  for (const auto& [in, against, result] : cases)
    EXPECT_EQ(ApplicationVersion::Compare(in, against), result) << in << " " << against;
  EXPECT_TRUE(ApplicationVersion::IsEqualToCurrent(ApplicationVersion::Current()));
}

class Application : public testing::Test {
 protected:
  TestGame mGame;
};

TEST_F(Application, TellsThatItIsPutAwayAndGoesOn) {
  Texts heard;
  // The text is captured by value, because the parameter is gone when the event comes. The list is
  // captured by reference, so that all listeners write into the same one and their order shows.
  const auto hear = [&](const char* what) {
    return Callback<>(nullptr, [&heard, what] { heard.push_back(what); });
  };
  iOSEvents::ApplicationWillResignActiveEvent.Add(hear("resigns"));
  iOSEvents::ApplicationDidEnterBackgroundEvent.Add(hear("in background"));
  iOSEvents::ApplicationWillEnterForegroundEvent.Add(hear("comes back"));
  iOSEvents::ApplicationDidBecomeActiveEvent.Add(hear("active"));
  ApplicationManager::DidBecomeActiveEvent.Add(hear("goes on"));
  auto* manager = new SceneObject("ApplicationManager");
  VexaInitialisation::Instance().Persist(manager);
  manager->Add<AndroidApplicationManager>();
  // Going away and coming back give all five events without a frame between them, and the
  // manager's own comes after the platform's four.
  Frame::SetPaused(true);
  Frame::SetPaused(false);
  EXPECT_EQ(heard, (Texts{"resigns", "in background", "comes back", "active", "goes on"}));
}

TEST_F(Application, IsSilentWhileNobodyLooks) {
  auto* object = new SceneObject("ApplicationManager");
  object->Add<AndroidApplicationManager>();
  const SoundBus* all = Sound::Bus("Audio");
  ASSERT_TRUE(all);
  Frame::SetFocus(false);
  EXPECT_TRUE(all->IsMuted());
  // Focus and lock are two separate reasons for silence. The focus comes back in the next step,
  // but the lock keeps the sound off, however many frames pass, until the exact word "UNLOCK"
  // arrives.
  object->Send("ScreenLockMessage", std::string("LOCK"));
  Frame::SetFocus(true);
  mGame.Step(60);
  EXPECT_TRUE(all->IsMuted());
  object->Send("ScreenLockMessage", std::string("unlock"));  // no such message
  mGame.Step(60);
  EXPECT_TRUE(all->IsMuted());
  object->Send("ScreenLockMessage", std::string("UNLOCK"));
  // The sound returns about half a second after the unlock: 25 frames are too few, 35 are enough.
  // That wait has to go on although the scaled time stands still.
  Time::SetScale(0);  // the race that he has left waits for him
  mGame.Step(25);
  EXPECT_TRUE(all->IsMuted());
  mGame.Step(10);
  EXPECT_FALSE(all->IsMuted());
}

// ---- Pausing a race

class Pausing : public Application {
 protected:
  Pausing() {
    (new SceneObject("Scenes"))->Add<PretendedScenes>()->BeIn(SceneLoadManager::Scene::Race);
    // Members are built before the constructor's body runs, so the manager declared below is ready
    // here. Dummy is the screen that a pause covers and has to leave in place.
    mScreens->PushScreen(ScreenID::Dummy);
    PauseGame::Initialise();
  }

  VexaScreenManager* mScreens = (new SceneObject("Screens"))->Add<VexaScreenManager>();
};

TEST_F(Pausing, StopsTheTimeAndGoesOn) {
  SoundCapture sounds;
  // The result tells whether the game was paused before the call: false for the call that pauses
  // it, true for the next, which does nothing more, as the single sound shows.
  EXPECT_FALSE(PauseGame::Pause());
  EXPECT_TRUE(PauseGame::Pause());
  EXPECT_THAT(sounds.Posts(), testing::ElementsAre("Play Misc/GamePause"));
  EXPECT_EQ(Time::Scale(), 0);
  EXPECT_EQ(mScreens->PeekScreen(), ScreenID::Pause);

  Time::SetFixedDelta(0.005f);  // it was paused in slow motion
  // UnPause does not keep the step of 0.005 that it finds: it sets the usual 0.02, along with a
  // scale of 1.
  PauseGame::UnPause();
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Time::FixedDelta(), 0.02f);
  EXPECT_FALSE(Handover::Pause.isGamePaused);
}

TEST_F(Pausing, LeavesOtherScreensAlone) {
  // Paused without the pause screen, so UnPause has nothing to take off the stack. If it popped
  // whatever is on top, Dummy would be gone.
  PauseGame::Pause(false);
  EXPECT_EQ(mScreens->PeekScreen(), ScreenID::Dummy);
  PauseGame::UnPause();
  EXPECT_EQ(mScreens->NumScreensOnStack(), 1);

  PauseGame::Pause();
  // Options now covers the pause screen, so the top of the stack is not what Pause put there, and
  // UnPause has to leave it.
  mScreens->PushScreen(ScreenID::Options);
  PauseGame::UnPause();
  EXPECT_EQ(mScreens->PeekScreen(), ScreenID::Options);
  EXPECT_FALSE(Handover::Pause.hasPopup);

  Handover::Pause.disablePause = true;
  // False also means that pausing is disabled, so the result alone does not tell whether the game
  // is paused now; the flag does.
  EXPECT_FALSE(PauseGame::Pause());
  EXPECT_FALSE(Handover::Pause.isGamePaused);
}

TEST_F(Pausing, ComesWhenTheGameIsPutAway) {
  iOSEvents::PauseApp();
  EXPECT_TRUE(Handover::Pause.isGamePaused);
  // Both flags lie in Handover and not in a race's objects, so they outlast the race. The next
  // PauseGame has to clear them when it starts, or that race would begin paused and could not be
  // paused later.
  Handover::Pause.disablePause = true;          // by a lesson that never ended
  (new SceneObject("Race"))->Add<PauseGame>();  // the next race
  mGame.Step();
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  EXPECT_FALSE(Handover::Pause.disablePause);
  // The pretended race gives way to a plain SceneLoadManager that nobody has told of a race.
  DestroyNow(World::Find("Scenes"));
  (new SceneObject("Scenes"))->Add<SceneLoadManager>();
  iOSEvents::PauseApp();  // in the frontend there is nothing to pause
  EXPECT_FALSE(Handover::Pause.isGamePaused);
}

// ---- Memory

TEST_F(Application, CountsAndAnswersWarnings) {
  const Ref<CleanDownManager> manager = CleanDownManager::Instance();
  // Runs the clock in quarter seconds up to the given time, sends one warning and returns the
  // count so far. The times must rise from call to call, as the clock does not go back.
  const auto warnAt = [&](double time) {
    while (Time::Now() < time) Frame::Run(0.25);
    iOSEvents::ApplicationDidRecieveMemoryWarningEvent();
    return manager->MemoryWarningCount();
  };
  EXPECT_EQ(warnAt(9), 0);  // the start needs what it takes
  EXPECT_EQ(warnAt(20), 1);
  // Five seconds after the warning that counted, this one does not. The next comes eleven seconds
  // after it and does.
  EXPECT_EQ(warnAt(25), 1);
  EXPECT_EQ(warnAt(31), 2);
  // A change of screen starts the count afresh.
  manager->OnScreenPopped(ScreenID::Home, ScreenID::Shop);
  EXPECT_EQ(manager->MemoryWarningCount(), 0);
}

TEST_F(Application, FreesWhatARaceLeaves) {
  auto* track = new SceneObject("RaceTrack");
  for (const char* part :
       {"CombinedMeshes", "Environment", "Road", "LightRig_Multiplayer1", "A_Multiplayer_vfx"})
    new SceneObject(part, track);
  // The end of a race takes two of the five parts, and entering the league from the results takes
  // two more. The road outlasts both. A frame runs before each count, so that what was given up is
  // gone by then.
  CleanDownManager::Instance()->OnSinglePlayerRaceFinished();
  mGame.Step();
  EXPECT_EQ(track->Children().size(), 3u);
  CleanDownManager::Instance()->OnEnterLeagueFromRaceResults();
  mGame.Step();
  ASSERT_EQ(track->Children().size(), 1u);
  EXPECT_EQ(track->Children()[0]->Name(), "Road");
}

}  // namespace
