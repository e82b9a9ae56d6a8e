/*
 * Runs the one overlay that hides a change of scene. StartLoadingEffects puts up the black and a
 * fresh panel, StopLoadingEffects takes the dialogs away and starts the fade, and OnFrame switches
 * the whole object off when nothing is up any more. That active state is also what
 * IsShowingLoading reports. Other code reaches the overlay through the hooks set at the start: the
 * questions are answered without building it, while the requests build it if need be.
 */
#include "screens/loading/loading_screen_manager.h"

#include "engine/kit/sprite.h"
#include "handover/frontend.h"
#include "race/race_event_info.h"
#include "screens/loading/loading_panel.h"
#include "ui/stack/scene_load_manager.h"
#include "widgets/loading/fade_quad_load.h"

COMPONENT(LoadingScreenManager)

namespace {

using Scene = SceneLoadManager::Scene;

Ref<LoadingScreenManager> gLoadingScreenManager;

// Leaves the caller's member null, so that OnFrame and IsReadyToLoad stop counting the dialog at
// once.
void Remove(Ref<SceneObject>& dialog) {
  if (dialog) dialog->SetActive(false);
  Destroy(std::exchange(dialog, nullptr));
}

}  // namespace

// Nobody builds the overlay only to hear that it is idle.
AT_START {
  Ask::IsOverlayReadyToLoad.AnswerWith(
      [] { return !gLoadingScreenManager || gLoadingScreenManager->IsReadyToLoad(); });
  Ask::IsOverlayFading.AnswerWith([] { return gLoadingScreenManager && gLoadingScreenManager->IsFading(); });
  Ask::IsShowingLoading.AnswerWith(
      [] { return gLoadingScreenManager && gLoadingScreenManager->IsShowingLoading(); });
  Ask::IsShowingLoadingPanel.AnswerWith(
      [] { return gLoadingScreenManager && gLoadingScreenManager->IsShowingLoadingPanel(); });
  Handover::OverlayMustGo.Add(+[] { LoadingScreenManager::Instance()->ForceEndLoadingEffects(); });
  SceneLoadManager::OverlayWanted.Add(+[](bool wanted) {
    LoadingScreenManager& overlay = *LoadingScreenManager::Instance();
    wanted ? overlay.StartLoadingEffects() : overlay.StopLoadingEffects();
  });
}

Ref<LoadingScreenManager> LoadingScreenManager::Instance() {
  if (gLoadingScreenManager) return gLoadingScreenManager;
  const Ref<SceneObject> overlay = BuildTemplate("Loading/Overlay");
  overlay->KeepAcrossScenes();
  return gLoadingScreenManager = overlay->Get<LoadingScreenManager>();
}

void LoadingScreenManager::OnFrame() {
  // Either dialog or the black is enough to keep the overlay up. Once it is off,
  // StartLoadingEffects or PreShowMultiplayerLoading has to switch it on again.
  const auto isUp = [](const SceneObject* object) { return object && object->IsActive(); };
  if (!isUp(LoadingScreenBlackout->Owner()) && !isUp(mEventDialog) && !isUp(mMultiplayerDialog))
    Owner()->SetActive(false);
}

LoadingPanel& LoadingScreenManager::MakePanel() {
  Remove(mEventDialog);
  mEventDialog = EventDialogTemplate->Build(Owner());
  return *mEventDialog->Get<LoadingPanel>();
}

void LoadingScreenManager::StartLoadingEffects() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const SceneLoadManager& scenes = SceneLoadManager::Instance();
  const bool toRace = scenes.SceneToLoad() == Scene::Race;
  // On the way to an online race the versus screen is the cover, so no panel is made.
  if (toRace && race.IsOnlineEvent()) return;
  Owner()->SetActive(true);
  mIsShowingLoadingPanel = false;
  // Online races to come have left above, so this is true only on the way out of one; it chooses a
  // multiplayer tip.
  const bool isOnline = race.IsOnlineEvent() && scenes.LastScene() == Scene::Race;
  // The large panel needs an event to describe. Test runs, high stakes races and tutorials get the
  // small one even if there is an event.
  if (toRace && !race.IsTestRun && !race.IsHighStakesEvent() && race.CurrentEvent &&
      !RaceEventData::IsTutorial())
    MakePanel().SetUpForRaceEvent(*race.CurrentEvent, isOnline);
  else
    MakePanel().SetUpForSmall("TEXT_LOADING", isOnline);
  LoadingScreenBlackout->Reset();
}

bool LoadingScreenManager::IsReadyToLoad() const {
  // Without a versus screen there is nothing to wait for. With one, loading waits until
  // LoadBehindVSScreen has been called.
  return !mMultiplayerDialog || mMayLoadBehindVSScreen;
}

void LoadingScreenManager::StopLoadingEffects() {
  // The tip has to be taken before the panel goes; TriggerLoadingPanel puts it on the next small
  // panel.
  if (mEventDialog) mLastTip = mEventDialog->Get<LoadingPanel>()->Tip();
  Remove(mEventDialog);
  Remove(mMultiplayerDialog);
  // After a restart nothing covers the race: a fade that nobody steps would hold up the next load.
  if (IsShowingLoading()) LoadingScreenBlackout->StartFade(FadeOutTime);
}

void LoadingScreenManager::ForceEndLoadingEffects() {
  LoadingScreenBlackout->EndFade();
}

bool LoadingScreenManager::IsFading() const {
  return LoadingScreenBlackout->IsFading();
}

void LoadingScreenManager::TriggerLoadingPanel(const TextId& text) {
  LoadingPanel& panel = MakePanel();
  panel.SetUpForSmall(text, false);
  if (!mLastTip.empty()) panel.SetTip(mLastTip);  // he is still reading it
  mIsShowingLoadingPanel = true;
}

// The panel of a change of scene stays: the garage asks for this when it goes with the old scene.
void LoadingScreenManager::ClearLoadingPanel() {
  // The flag is set only by TriggerLoadingPanel, and StartLoadingEffects clears it. A panel made
  // for a change of scene therefore fails this test and survives.
  if (!std::exchange(mIsShowingLoadingPanel, false)) return;
  Remove(mEventDialog);
  mLastTip.clear();  // the next car brings another one
}

void LoadingScreenManager::PreShowMultiplayerLoading() {
  Owner()->SetActive(true);
  Remove(mMultiplayerDialog);
  // Permission given for an earlier race must not carry over, or loading would start before these
  // rivals have been seen.
  mMayLoadBehindVSScreen = false;
  mMultiplayerDialog = Assets::Load<Template>("Screens/MultiplayerVersusScreen")->Build(Owner());
  LoadingScreenBackground->Owner()->SetActive(false);
  // With the black's object switched off, it is the versus dialog that keeps OnFrame from closing
  // the overlay.
  DisableScreenBlackout();
  LoadingScreenBlackout->Opaque();
}

void LoadingScreenManager::SnapCloseVSScreen() {
  if (!mMultiplayerDialog) return;
  Remove(mMultiplayerDialog);
  DisableScreenBlackout();
  LoadingScreenBackground->Owner()->SetActive(false);
}

void LoadingScreenManager::EnableScreenBlackout() {
  LoadingScreenBlackout->Owner()->SetActive(true);
}

void LoadingScreenManager::DisableScreenBlackout() {
  LoadingScreenBlackout->Owner()->SetActive(false);
}
