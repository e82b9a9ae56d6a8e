/*
 * Puts two profiles side by side, the record's first on the left and its second on the right, and
 * makes a choice take two steps. Choosing one side makes the other ask for confirmation, and
 * choosing the same side again carries out its action. Which side is asking is the whole state of
 * this exchange. The keys go through the same SelectedLeft and SelectedRight as the buttons, so
 * they follow the same steps.
 */
#include "widgets/popups/pop_up_restore.h"

#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"
#include "profile/xp_database.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"

COMPONENT(ProfileDescription)
COMPONENT(PopUpRestore)

std::string ProfileDescription::ShortDate(DateTime date, std::string locale) {
  // The first match wins, so a region has to stand before its language: "en-CA" gives yyyy-MM-dd,
  // while "en-GB" falls through to "en" and gives dd/MM/yyyy. With "en" in front, "en-US" would
  // never be reached.
  static constexpr std::pair<std::string_view, const char*> kPatterns[] = {
      {"en-US", "MM/dd/yyyy"}, {"en-CA", "yyyy-MM-dd"}, {"fr-CA", "yyyy-MM-dd"}, {"fr-CH", "dd.MM.yyyy"},
      {"it-CH", "dd.MM.yyyy"}, {"de", "dd.MM.yyyy"},    {"en", "dd/MM/yyyy"},    {"es", "dd/MM/yyyy"},
      {"fr", "dd/MM/yyyy"},    {"it", "dd/MM/yyyy"},    {"pt", "dd/MM/yyyy"},    {"nl", "dd-MM-yyyy"},
      {"pl", "dd.MM.yyyy"},    {"ru", "dd.MM.yyyy"},    {"sv", "yyyy-MM-dd"},    {"ja", "yyyy/MM/dd"},
      {"zh", "yyyy/MM/dd"}};
  // Without this, "en_US" would miss its own entry, match "en" and put the day first.
  std::ranges::replace(locale, '_', '-');
  for (const auto& [start, pattern] : kPatterns)
    if (locale.starts_with(start)) return date.ToString(pattern);
  return date.ToString("MM/dd/yyyy");
}

void ProfileDescription::Setup(const PlayerProfile& profile) {
  // Compared by address: a copy of the recovered profile would be taken for the one on the device.
  const bool isServers = &profile == PlayerProfileManager::Instance()->RecoveredProfile();
  const int level = profile.GetPlayerLevel();
  mIsNewGame = !isServers && profile.GetPlayerXP() == 0;
  ProfileTitle->Text =
      LocalisationManager::Translate(isServers ? "TEXT_POPUP_CLOUD" : "TEXT_POPUP_ON_DEVICE");
  ProgressBar->OwnMaterial()->SetFloat(
      "_Progress", XPDatabase::Instance().ProgressThroughLevelForXP(profile.GetPlayerXP(), level));
  ProfileLevel->Text = Format("{0} {1}", LocalisationManager::Translate("TEXT_UI_XP_LEVEL"), level);
  SetButtonText("TEXT_BUTTON_RESTORE");
  // A new game has no date, gold or cash to tell of, so those texts are not written. The shift is
  // relative to where the text stands, so Setup is meant to run once for each description.
  if (mIsNewGame) {
    ProfileCarsOwned->Text = LocalisationManager::Translate("TEXT_POPUP_NEW_GAME");
    ProfileCarsOwned->Owner()->SetLocalPosition(ProfileCarsOwned->Owner()->LocalPosition() -
                                                Vector3(0, 0.2f, 0));
    return;
  }
  ProfileLastPlayed->Text =
      isServers ? LocalisationManager::Translate("TEXT_POPUP_LAST_PLAYED") + " " +
                      ShortDate(profile.LastSaveDate, BasePlatform::ActivePlatform().GetCurrentLocale())
                : LocalisationManager::Translate("TEXT_POPUP_CURRENTLY_PLAYING");
  ProfileCarsOwned->Text = LocalisationManager::Format("TEXT_RPBOOST_CARSREASON", profile.CarsOwned.size());
  ProfileGold->Text = CurrencyUtils::GetGoldString(profile.GetCurrentGold(), false);
  ProfileCash->Text = CurrencyUtils::GetCashString(profile.GetCurrentCash(), false);
}

void ProfileDescription::SetButtonText(const TextId& text) {
  // Woken first, because its text and its text sprite are used right away.
  RestoreButton->ForceAwake();
  RestoreButton->SetText(text, false, true);
  LocalisationManager::AdjustText(*RestoreButton->GetTextSprite(), RestoreButton->Width - 0.2f);
}

void ProfileDescription::AskWhetherSure(const TextId& question) {
  Description->SetActive(false);
  Confirmation->SetActive(true);
  ConfirmationText->Text = LocalisationManager::Translate(question);
  CancelRestoreButton->ForceAwake();
  CancelRestoreButton->SetText("TEXT_BUTTON_CANCEL", false, true);
}

void ProfileDescription::ShowSummary() {
  Description->SetActive(true);
  Confirmation->SetActive(false);
}

void ProfileDescription::SetHighlighted(bool highlighted) {
  Highlight->SetShown(highlighted);
}

// ---- The popup

void PopUpRestore::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  // popUp has been moved away by now, so the record is read from popup. It must hold two profiles,
  // or at() throws.
  descriptionLeft->Setup(*popup->profiles.at(0));
  descriptionRight->Setup(*popup->profiles.at(1));
}

// If left is chosen first, right asks and left's button says yes. Left again then runs keep,
// whereas right takes the question back and gives left its old button text. So at most one side
// asks at a time.
void PopUpRestore::SelectedSide(ProfileDescription& selected, ProfileDescription& other,
                                const PopUpButtonAction& keep) {
  if (other.IsAsking()) {
    // keep refers into the popup's own record; the copy stays valid even if the action replaces
    // that record.
    DoButtonAction(PopUpButtonAction(keep), true);
  } else if (selected.IsAsking()) {
    selected.ShowSummary();
    other.SetButtonText("TEXT_BUTTON_RESTORE");
  } else {
    // The question depends on the game that would be kept: a new one gets its own warning.
    other.AskWhetherSure(selected.IsNewGame() ? "TEXT_NEWGAME_CONFIRM" : "TEXT_RESTORE_CONFIRM");
    selected.SetButtonText("TEXT_BUTTON_YES");
  }
}

void PopUpRestore::OnFrame() {
  if (const int side = DeskKeys::TakeAcross(InputOwner::PopUp)) {
    mChosenSide = side;
    descriptionLeft->SetHighlighted(side < 0);
    descriptionRight->SetHighlighted(side > 0);
  }
  // Choosing the side that asks is what cancels, so going back never picks a game here.
  if (DeskKeys::BackButtonPressed(InputOwner::PopUp)) {
    if (descriptionLeft->IsAsking()) SelectedLeft();
    if (descriptionRight->IsAsking()) SelectedRight();
  }
  if (DeskKeys::TakeEnter(InputOwner::PopUp) && mChosenSide != 0)
    mChosenSide < 0 ? SelectedLeft() : SelectedRight();
}
