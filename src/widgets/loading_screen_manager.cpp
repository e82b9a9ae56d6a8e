/*
 * Connects the loading overlay to the rest of the game: questions about its state are answered
 * from LoadingScreenManager, and SceneLoadManager's wish for an overlay starts or stops its
 * effects.
 */
#include "widgets/loading_screen_manager.h"

#include "handover/frontend.h"
#include "ui/stack/scene_load_manager.h"

AT_START {
  Ask::IsOverlayReadyToLoad.AnswerWith([] { return LoadingScreenManager::Instance()->IsReadyToLoad(); });
  Ask::IsOverlayFading.AnswerWith([] { return LoadingScreenManager::Instance()->IsFading(); });
  Ask::IsShowingLoading.AnswerWith([] { return LoadingScreenManager::Instance()->IsShowingLoading(); });
  Ask::IsShowingLoadingPanel.AnswerWith(
      [] { return LoadingScreenManager::Instance()->IsShowingLoadingPanel(); });
  SceneLoadManager::OverlayWanted.Add(+[](bool wanted) {
    // Fetched when the event comes, so registering at start needs no manager.
    LoadingScreenManager& overlay = *LoadingScreenManager::Instance();
    wanted ? overlay.StartLoadingEffects() : overlay.StopLoadingEffects();
  });
}
