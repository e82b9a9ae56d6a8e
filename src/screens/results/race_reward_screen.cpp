#include "screens/results/race_reward_screen.h"

#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "race/race_results_tracker.h"
#include "race_scene/cameras/quibs_flag.h"
#include "race_scene/race_controller.h"

COMPONENT(RaceRewardScreen)

static Ref<RaceRewardScreen> sInstance;

Ref<RaceRewardScreen> RaceRewardScreen::Instance() {
  return sInstance;
}

void RaceRewardScreen::OnCreate() {
  sInstance = this;
}

void RaceRewardScreen::OnActivate(bool alreadyOnStack) {
  VexaScreen::OnActivate(alreadyOnStack);
  if (const Ref flag = QuibsFlag::Instance()) flag->Hide();
  if (const auto you = RaceResultsTracker::You()) Times->Text = Format("{0:F3}", you->RaceTime);
  if (const auto them = RaceResultsTracker::Them) Times->Text += Format("  :  {0:F3}", them->RaceTime);
}

void RaceRewardScreen::OnFrame() {
  if (!DoNotUpdate) VexaScreen::OnFrame();
}

void RaceRewardScreen::OnNext() {
  RaceController::Instance()->BackToFrontend();
}

void RaceRewardScreen::OnRestart() {
  RaceController::Instance()->ResetRace();
}
