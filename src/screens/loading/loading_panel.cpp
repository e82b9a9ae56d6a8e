/*
 * Dresses one panel in either of two shapes: a large one with the coming race, its prize and the
 * mechanic, or a small one with a word and a tip. Both set-up methods hand their measures to
 * LayOut and finish with ResetLoading, which places the spinner by the width of the text. OnFrame
 * then steps the pips and, for the small shape only, gives way to pop-ups.
 */
#include "screens/loading/loading_panel.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/loading/tips_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/event_summary.h"
#include "widgets/pins/custom_pin.h"

COMPONENT(LoadingPanel)

void LoadingPanel::SetUpForSmall(const TextId& text, bool multiplayerEvent) {
  mIsInSmallMode = true;
  StuffForRaceEvent->SetActive(false);
  // Hidden until the next OnFrame, which shows it if no pop-up is up.
  ShowWindow(false);
  LayOut({.Window = {2, 0.7f}, .Top = 0.5f, .SpinnerY = 0.18f, .TipY = -0.64f}, multiplayerEvent);
  ResetLoading(text);
}

void LoadingPanel::SetUpForRaceEvent(const RaceEventData& event, bool multiplayerEvent) {
  mIsInSmallMode = false;
  if (const Ref bar = CommonUI::Instance()->NavBar()) bar->Show(false);
  StuffForRaceEvent->SetActive(true);
  ShowWindow(true);
  LayOut({.Window = {3, 1.46f}, .Top = 0.85f, .SpinnerY = -0.9f, .TipY = -0.25f}, multiplayerEvent);
  ShowMechanic();
  ShowSummary(event);
  // Has to follow LayOut, which sets the spinner's x to 0; SetLoadingText then moves x and keeps
  // the height given there.
  ResetLoading("TEXT_LOADING");
}

void LoadingPanel::LayOut(const Layout& layout, bool multiplayerEvent) {
  const bool isOnAirfield = SceneLoadManager::Instance().IsRaceOnAirfield();
  Bay->SetActive(!isOnAirfield);
  Airfield->SetActive(isOnAirfield);
  // Half the width to the left of the middle: a window 3 wide is placed at x = -1.5.
  Background->Owner()->SetLocalPosition(-layout.Window.x / 2, layout.Top, 0);
  Background->Width = layout.Window.x;
  Background->Height = layout.Window.y;
  Background->Init();
  LoadingDevice->SetLocalPosition(0, layout.SpinnerY, -0.03f);
  const Vector3 tip = TipText->Owner()->LocalPosition();
  TipText->Owner()->SetLocalPosition(tip.x, layout.TipY, tip.z);
  TipText->Text =
      multiplayerEvent ? TipsManager::GetRandomMultiplayerTip() : TipsManager::GetRandomSingleplayerTip();
}

void LoadingPanel::ShowWindow(bool show) {
  Background->Owner()->SetActive(show);
  LoadingDevice->SetActive(show);
}

// The pin is the panel's own: it outlives the frontend, and with that the cache of pins.
void LoadingPanel::ShowMechanic() {
  // Any count other than 0 lights the pin and shows its name bar.
  const bool isAtWork = Player().MechanicTuningRacesRemaining != 0;
  MechanicPin->Setup(isAtWork ? CustomPin::CustomType::Mechanic : CustomPin::CustomType::MechanicUnlit, true);
  MechanicPin->NameBar->Owner()->SetActive(isAtWork);
}

void LoadingPanel::ShowSummary(const RaceEventData& event) {
  EventTitle->Text = EventSummary::Title(event);
  LocalisationManager::AdjustText(*EventTitle, 2.1f);
  EventBody->Text = EventSummary::Description(event);
  EventSummary::ShowDifficulty(event, *DifficultyTitle, *DifficultyGraphic);
  EventSummary::ShowPrize(EventSummary::PrizeOf(event), *CashValueText, *GoldValueText);
}

void LoadingPanel::ResetLoading(const TextId& text) {
  SetLoadingText(LocalisationManager::Translate(text));
  LoadingPips->Text.clear();
  // The timer starts afresh together with the empty text, so the two stay in step.
  mPips = {};
}

void LoadingPanel::SetLoadingText(const std::string& text) {
  LoadingText->Text = text;
  LocalisationManager::AdjustText(*LoadingText, 1.3f);
  const Vector3 device = LoadingDevice->LocalPosition();
  // The width is read after AdjustText, so that it is that of the text as shown. A text 1.2 wide
  // puts the device at x = -0.6.
  LoadingDevice->SetLocalPosition(-LoadingText->Width() / 2, device.y, device.z);
}

const std::string& LoadingPanel::Tip() const {
  return TipText->Text;
}
void LoadingPanel::SetTip(const std::string& tip) {
  TipText->Text = tip;
}

void LoadingPanel::OnFrame() {
  mPips.Step(LoadingPips->Text);
  // Asked again in each frame, so the window comes back by itself when the pop-up closes.
  if (mIsInSmallMode) ShowWindow(!PopUpManager::Instance()->isShowingPopUp());
}
