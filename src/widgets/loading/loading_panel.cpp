/*
 * Shows the loading panel in one of two forms: small, with text and spinner, or large, with the
 * details of a race event. Either set-up lays out the parts and then resets the text and the pips.
 * From then on OnFrame adds the pips and, in the small form, hides the window while a pop-up is
 * showing.
 */
#include "widgets/loading/loading_panel.h"

#include "data/events/race_event_data.h"
#include "data/events/race_event_difficulty.h"
#include "data/events/race_event_top_level_category.h"
#include "economy/race_reward.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "race/race_results_data.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/currency_utils.h"
#include "ui/popups/pop_up_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/loading/tips_manager.h"

COMPONENT(LoadingPanel)

void LoadingPanel::SetUpForSmall(const TextId& text, bool multiplayerEvent) {
  mIsInSmallMode = true;
  StuffForRaceEvent->SetActive(false);
  // Hidden at first; OnFrame shows it as soon as it finds no pop-up in the way.
  ShowWindow(false);
  LayOut({.Window = {2, 0.7f}, .SpinnerY = 0.18f, .TipY = -0.64f}, multiplayerEvent);
  ResetLoading(text);
}

void LoadingPanel::SetUpForRaceEvent(const RaceEventData& event, bool multiplayerEvent) {
  mIsInSmallMode = false;
  // The bar may be missing, hence the test. Nothing in this class shows it again.
  if (const Ref bar = CommonUI::Instance()->NavBar()) bar->Show(false);
  StuffForRaceEvent->SetActive(true);
  ShowWindow(true);
  // LayOut must come before ResetLoading, because it puts the spinner at x = 0 and SetLoadingText
  // then moves it to suit the text.
  LayOut({.Window = {3, 1.4f}, .SpinnerY = -0.9f, .TipY = -0.25f}, multiplayerEvent);
  ShowMechanic();
  ShowTitle(event);
  ShowDifficulty(event);
  ShowPrize(event);
  ResetLoading("TEXT_LOADING");
}

void LoadingPanel::LayOut(const Layout& layout, bool multiplayerEvent) {
  constexpr float kWindowMiddle = 0.15f;
  // The pane is placed by its corner. A window of 3 by 1.4 goes to -1.5 and 0.85, which centres it
  // on 0 across and 0.15 up.
  Background->Owner()->SetLocalPosition(-layout.Window.x / 2, kWindowMiddle + layout.Window.y / 2, 0);
  Background->Width = layout.Window.x;
  Background->Height = layout.Window.y;
  Background->Init();
  LoadingDevice->SetLocalPosition(0, layout.SpinnerY, -0.03f);
  const Vector3 tip = TipText->Owner()->LocalPosition();
  // Only the height changes; x and z stay as they were.
  TipText->Owner()->SetLocalPosition(tip.x, layout.TipY, tip.z);
  TipText->Text =
      multiplayerEvent ? TipsManager::GetRandomMultiplayerTip() : TipsManager::GetRandomSingleplayerTip();
}

void LoadingPanel::ShowWindow(bool show) {
  Background->Owner()->SetActive(show);
  LoadingDevice->SetActive(show);
}

// STAND-IN: a spanner, lit or not, in the place of the map's pin of the mechanic ("Career/CustomPin").
void LoadingPanel::ShowMechanic() {
  // The sprite stays in place either way, and only its tint tells: full colour while tuned races
  // remain, a faint white at 0.16 when there are none.
  const bool isAtWork = Player().MechanicTuningRacesRemaining != 0;
  MechanicPinParent->Get<Sprite>()->Tint = isAtWork ? Colour{1, 0.68f, 0.22f, 1} : Colour{1, 1, 1, 0.16f};
}

void LoadingPanel::ShowTitle(const RaceEventData& event) {
  int rungs = 0;
  const int rung = event.GetLadderRaceInfo(rungs);
  // A challenge carries its own wording, while other names are text ids. In a ladder the rung
  // counts from 0, so rung 0 of 5 is given as 1 and 5.
  const std::string title = event.IsChallenge() ? std::string(event.EventName)
                            : rung >= 0 ? LocalisationManager::Format(event.EventName, rung + 1, rungs)
                                        : LocalisationManager::Translate(event.EventName);
  EventTitle->Text = ToUpper(title);
  // Adjusted after the text is set, since the fitting depends on what is written.
  LocalisationManager::AdjustText(*EventTitle, 2.3f);
  EventBody->Text = event.Parent() ? event.Parent()->GetPinString(event, true) : "";
}

void LoadingPanel::ShowDifficulty(const RaceEventData& event) {
  static constexpr const char* kPictures[] = {"01_easy", "02_challenging", "03_hard", "04_extreme"};
  const RaceEventDifficulty::Rating rating = RaceEventDifficulty::GetRating(event);
  DifficultyTitle->Text = RaceEventDifficulty::GetString(rating);
  // The rating picks the picture by its number, so the list has to keep the order of Rating.
  DifficultyGraphic->Show(
      Texture::Load(Format("Map_Screen/map_difficulty_{0}", kPictures[static_cast<size_t>(rating)])));
}

// What a win pays, without the bonuses for driving well.
void LoadingPanel::ShowPrize(const RaceEventData& event) {
  const RaceReward reward = RaceReward::Of(event, {.IsWinner = true});
  const bool hasGold = reward.Gold != 0;
  // Cash is written even when it is 0; gold only when there is some.
  CashValueText->Text = CurrencyUtils::GetCashString(reward.Prize, false);
  GoldValueText->Text = hasGold ? CurrencyUtils::GetGoldString(reward.Gold, false) : "";
  CashValueText->Anchor = hasGold ? AnchorPoint::MiddleLeft : AnchorPoint::MiddleCentre;
  // Measured after both texts are set. Widths of 0.5 and 0.3 put them at -0.43 and 0.43, and
  // without gold the cash stands alone in the middle.
  const float outwards = hasGold ? (CashValueText->Width() + GoldValueText->Width()) / 2 + 0.03f : 0;
  CashValueText->Owner()->SetLocalPosition(-outwards, 0, 0);
  GoldValueText->Owner()->SetLocalPosition(outwards, 0, 0);
}

void LoadingPanel::ResetLoading(const TextId& text) {
  SetLoadingText(LocalisationManager::Translate(text));
  LoadingPips->Text.clear();
  mPipTime = 0;
}

void LoadingPanel::SetLoadingText(const std::string& text) {
  LoadingText->Text = text;
  LocalisationManager::AdjustText(*LoadingText, 1.3f);
  const Vector3 device = LoadingDevice->LocalPosition();
  // Half the text's width to the left: a text 0.8 wide puts the device at -0.4. The width is taken
  // after AdjustText, which may alter it.
  LoadingDevice->SetLocalPosition(-LoadingText->Width() / 2, device.y, device.z);
}

void LoadingPanel::OnFrame() {
  CountPips();
  if (mIsInSmallMode) ShowWindow(!PopUpManager::Instance()->isShowingPopUp());
}

void LoadingPanel::CountPips() {
  constexpr size_t kMostPips = 5;
  std::string& pips = LoadingPips->Text;
  const bool isFull = pips.size() >= kMostPips;
  mPipTime += Time::Delta();
  // Pips come every 0.3 seconds up to five, and the full row stays for 0.6 before it is cleared,
  // so a round takes about 2.1 seconds.
  if (mPipTime < (isFull ? 0.6f : 0.3f)) return;
  mPipTime = 0;
  pips = isFull ? "" : pips + '*';
}
