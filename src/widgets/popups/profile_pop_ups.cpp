// What the player is told of his profile while he plays.
#include "engine/base/file.h"
#include "handover/game_systems.h"
#include "handover/guidance.h"
#include "profile/player_profile_manager.h"
#include "texts/name_validater.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"

// Once, where he isn't in the middle of something.
static void TellThatItCannotBeSaved(bool& hasTold) {
  // Leaving early doesn't touch hasTold, so the message isn't counted as told before a popup has
  // been tried.
  if (!GameSystems::SafeToKickback() || PopUpManager::Instance()->isShowingPopUp()) return;
  PopUp popUp = PopUp::Named("Accounts/CannotSave");
  popUp.FillBody(NameValidater::ShortenUnsupportedFolders(DataFolder()));
  hasTold = PopUpManager::Instance()->TryShowPopUp(popUp);
}

// Unlike the other two, it doesn't check the moment itself but leaves the popup with Attention.
static void TellThatItWasDamaged(const PlayerProfileManager::Damage& damage) {
  PopUp popUp = PopUp::Named(damage.IsAllLost ? "Accounts/ProfileLost" : "Accounts/ProfileDamaged");
  popUp.FillBody(NameValidater::ShortenUnsupportedFolders(damage.File));
  Attention::Await({.Says = popUp});
}

// Another popup holds this one back, except while the objective is still NewPlayer.
static void TellThatItWasReplaced() {
  if (PopUpManager::Instance()->isShowingPopUp() && Ask::CurrentObjective() != ObjectiveEnum::NewPlayer)
    return;
  if (!GameSystems::SafeToKickback()) return;
  PopUp popUp = PopUp::Named("Accounts/UserNotOnServer");
  // The profile is loaded before the kickback, so that the reload finds the new one active. The
  // plus turns the lambda into a plain function pointer, which is possible because it captures
  // nothing.
  popUp.ConfirmAction = +[] {
    PlayerProfileManager::Instance()->LoadActiveProfile();
    GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnUserChanged);
  };
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

AT_START {
  PlayerProfileManager::WasDamaged.Add(&TellThatItWasDamaged);
  PlayerProfileManager::CannotSave.Add(&TellThatItCannotBeSaved);
  PlayerProfileManager::ProfileReplaced.Add(&TellThatItWasReplaced);
}
