/*
 * Offers the ways to more fuel: waiting, filling the tank for gold, a bigger tank, unlimited fuel
 * or free fuel. Activation decides between two modes. Normally the fill button is brought up to
 * date in each frame, and a press starts a Purchase that fills the tank. For a player who has run
 * dry and has never refilled, a lesson leads through popups to one free refill and then leaves the
 * screen. mInTutorial carries that choice into the button states, the offer and the way back.
 */
#include "screens/shop/get_more_fuel_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "economy/iap_database.h"
#include "economy/special_offers_controller.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/base/lists.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/purchase.h"
#include "offers/vexa_ad_manager.h"
#include "profile/player_profile.h"
#include "screens/shop/fuel_upgrade_shop_screen.h"
#include "social/social_controller.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(GetMoreFuelScreen)

namespace {

// Counts the free refill of the lesson as well, and by that count IsInTutorialMode() knows not to
// give the lesson again.
void FillTank() {
  ++Player().FuelRefillsBoughtWithGold;
  FuelManager::Instance().FillTank(FuelAnimationLockAction::OBEY);
}

void DescribeRefill(Purchase::Record& record, int gold, int pips) {
  record.Values[Parameters::Dfuel] = std::to_string(pips);
  if (CommonUI::Instance()->RankBarMode() != eRankBarMode::MULTIPLAYER_RANK) return;
  // In multiplayer the whole record is replaced, event and values alike, so the Dfuel entry made
  // above does not survive.
  record = {Events::MultiplayerPurchase,
            {{Parameters::Type, "Fuel"},
             {Parameters::CostGold, std::to_string(gold)},
             {Parameters::CostCash, "0"}}};
}

}  // namespace

// True for a player without a refill so far whose tank is empty. Once event 537 is done, less than
// a boss battle's cost is enough: if that cost is 3, a fuel of 2 counts as empty.
bool GetMoreFuelScreen::IsInTutorialMode() {
  constexpr int kLastEventBeforeBoss = 537;  // from then on, too little for the boss counts as empty
  if (Player().FuelRefillsBoughtWithGold != 0) return false;
  const bool facesBoss = IsAmong(kLastEventBeforeBoss, Player().EventsCompleted);
  const int fuel = FuelManager::Instance().GetFuel();
  return fuel < 1 || (facesBoss && fuel < CurrencyDatabase::CurrencyData().Fuel.BossBattleCost);
}

void GetMoreFuelScreen::OnActivate(bool) {
  FuelManager::Instance().OnFuelTimerUpdated.Add(this, &GetMoreFuelScreen::UpdateWaitButton);
  // Settled before the rest, because BuildScreen() and ShowOffer() both depend on it. ShowOffer()
  // in turn must come before UpdateFillTankButton(), whose price includes the discount.
  mInTutorial = IsInTutorialMode();
  ShowMechanic();
  BuildScreen();
  ShowOffer();
  if (mInTutorial)
    BeginTutorial();
  else
    UpdateFillTankButton();
}

void GetMoreFuelScreen::OnDeactivate() {
  FuelManager::Instance().StopFuelRefills = false;  // the lesson may have been cut short
  CommonUI::Instance()->HideSpecialOfferSticker();
}

// The tank can fill up while the screen is open, so the button is checked in each frame. In the
// lesson it is left alone, or the free price would be overwritten; there the frames only serve to
// try again once another popup has gone.
void GetMoreFuelScreen::OnFrame() {
  if (!mInTutorial)
    UpdateFillTankButton();
  else if (mTutorialWaitsForPopUp)
    BeginTutorial();
}

// ---- What it shows

void GetMoreFuelScreen::ShowMechanic() {
  Mechanic->Picture = PopUpManager::GetAdvisorTexture(PopUpManager::graphics_mechanicTemplate);
  MechanicName->Text = ToUpper(LocalisationManager::Translate("TEXT_NAME_MECHANIC"));
}

void GetMoreFuelScreen::BuildScreen() {
  constexpr float kBelowButtons = 0.02f, kBelowMechanic = 0.14f, kMiddleOfScreen = -0.12f;
  UpdateWaitButton();
  NewBadge->Owner()->SetActive(IAPDatabase::Instance().Configuration.UnlimitedFuelIsNew &&
                               GetButtonState(ButtonCondition::UnlimitedFuelAvailable) == State::Active);
  // Read before anything is moved: the first button's place is where the list starts, even if that
  // button turns out to be hidden.
  Vector3 place = ConditionalButtonList.front().Button->Owner()->LocalPosition();
  for (const auto& [button, condition] : ConditionalButtonList) {
    const State state = GetButtonState(condition);
    button->SetCurrentState(state);
    // A hidden button does not use up a place, so the next one closes the gap.
    if (state == State::Hidden) continue;
    button->Owner()->SetLocalPosition(place);
    place.y += ListItemOffset;
  }
  const float top = Window->Owner()->LocalPosition().y;
  // Grows the window to reach below the last button but does not make it shorter than it was. With
  // top at 1.0 and place.y at -0.3 it needs 1.32.
  Window->Height = std::max(Window->Height, top - place.y + kBelowButtons);
  Window->Init();
  SceneObjectHelper::SetLocalY(Mechanic->Owner(), top - Window->Height + kBelowMechanic);
  // Shifts everything so that the middle of the window comes to -0.12. With top 0.5 and height 1.2
  // the middle lies at -0.1, and the shift is -0.12 + 0.6 - 0.5 = -0.02.
  SceneObjectHelper::SetLocalY(ScreenTopLevel,
                               SceneObjectHelper::To2DP(kMiddleOfScreen + Window->Height / 2 - top));
}

GetMoreFuelScreen::State GetMoreFuelScreen::GetButtonState(ButtonCondition condition) const {
  const IAPConfiguration& products = IAPDatabase::Instance().Configuration;
  bool isOffered = true, isOfUse = true;
  switch (condition) {
    case ButtonCondition::None:
      break;
    case ButtonCondition::TankNotFull:
      isOfUse = !FuelManager::Instance().FuelTankIsFull();
      break;
    case ButtonCondition::UpgradeAvailable:
      isOffered = products.UpgradedGasTankAvailable;
      isOfUse = !Player().HasUpgradedFuelTank;
      break;
    case ButtonCondition::UnlimitedFuelAvailable:
      isOffered = IAPDatabase::Instance().IsUnlimitedFuelAvailable();
      isOfUse = UnlimitedFuelManager::IsForSale();
      break;
    case ButtonCondition::FuelAdvertOrTwitterAvailable:
      isOffered = VexaAdManager::Instance()->AnyEnabled(AdSpace::VideoFuelPrompted) ||
                  SocialController::TwitterSupported();
      break;
  }
  // Not being offered outweighs the rest and hides the button. One that is offered but of no use
  // now is shown disabled, as are all offered ones during the lesson.
  if (!isOffered) return State::Hidden;
  return isOfUse && !mInTutorial ? State::Active : State::Disabled;
}

void GetMoreFuelScreen::ShowOffer() {
  if (!FuelManager::Instance().FuelTankIsFull() && !mInTutorial)
    mDiscount = SpecialOffersController::GetOffer(SpecialOffer::OfferType::Fuel);
  // No discount means no sticker. The place is taken from the fill button, so BuildScreen() must
  // have set the list out already.
  if (mDiscount == 0) return;
  const Vector3 beside =
      FillTankButton->Owner()->Position() + Vector3(FillTankButton->Width / 2 - 0.04f, 0.12f, -0.5f);
  CommonUI::Instance()->ShowDiscountSticker(beside, mDiscount);
}

void GetMoreFuelScreen::UpdateWaitButton() {
  if (FuelManager::Instance().FuelTankIsFull())
    return WaitButton->SetText("TEXT_WAIT_FOR_FUEL_REPLENISHED", false, true);
  const int seconds = FuelManager::Instance().TimeUntilNextReplenish();
  // 125 seconds become 2 minutes and 5 seconds.
  const std::string time =
      LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES_AND_SECONDS", seconds / 60, seconds % 60);
  WaitButton->SetText(LocalisationManager::Format("TEXT_WAIT_FOR_FUEL", time), true, true);
}

void GetMoreFuelScreen::UpdateFillTankButton() {
  if (!FuelManager::Instance().FuelTankIsFull())
    return ShowFillPrice(CurrencyUtils::GetColouredGoldString(GetCostToFillTank()));
  FillTankButton->SetText("TEXT_FILL_FUEL_TANK_BUTTON_FULL", false, true);
  FillTankButton->SetCurrentState(State::Disabled);
  // With a full tank there is nothing left to discount, so the sticker goes too.
  CommonUI::Instance()->HideSpecialOfferSticker();
}

void GetMoreFuelScreen::ShowFillPrice(const std::string& price) {
  FillTankButton->SetText(CurrencyUtils::ColourCode(CurrencyUtils::GoldColour) +
                              LocalisationManager::Format("TEXT_FILL_FUEL_TANK_BUTTON", price),
                          true, true);
  // Wakes the button only from Disabled, so a hidden one stays hidden. OfferFreeRefill() relies on
  // this, as the lesson starts with the button disabled.
  if (FillTankButton->Runtime()->CurrentState() == State::Disabled)
    FillTankButton->SetCurrentState(State::Active);
}

// ---- The buttons

int GetMoreFuelScreen::GetCostToFillTank() const {
  constexpr int kWithoutConfiguration = 5;
  const FuelData& fuel = CurrencyDatabase::CurrencyData().Fuel;
  // A tank size of 0 is taken to mean that no fuel data is there; the price is then 5 gold,
  // without any discount.
  if (fuel.FuelTankSize == 0) return kWithoutConfiguration;
  return SpecialOffersController::ApplyDiscount(fuel.GoldToFillTank, mDiscount);
}

void GetMoreFuelScreen::OnFillTankButton() {
  // Worked out once for the press, so the purchase and its record name the same price.
  const int gold = GetCostToFillTank();
  // Shared by two callbacks that may run after this method has returned: Give writes the amount
  // and AmendRecord reads it, so Give has to come first.
  const auto pipsAdded = std::make_shared<int>(0);
  Purchase refill{.Item = ItemTypeId("fuel"), .Cost = {.GoldCost = gold}, .PayWith = CostType::GOLD};
  refill.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_FUEL";
  refill.Question = [](const ItemCost& due) {
    PopUp question = PopUp::Named("Fuel/ConfirmRefill");
    question.FillBody(CurrencyUtils::GetColouredGoldString(due.GoldCost));
    return question;
  };
  // The tank may have filled by itself while the question was open.
  refill.IsStillOfUse = [] { return !FuelManager::Instance().FuelTankIsFull(); };
  refill.Give = {nullptr, [pipsAdded] {
                   // Measured around the refill, so the record holds what was really added: from 3
                   // to 10 is 7.
                   const int before = Player().GetFuel();
                   FillTank();
                   *pipsAdded = Player().GetFuel() - before;
                 }};
  refill.AmendRecord = {nullptr, [=](Purchase::Record& record) { DescribeRefill(record, gold, *pipsAdded); }};
  refill.Sound = AudioEvent::Frontend_FuelRefill;
  refill.Begin();
}

void GetMoreFuelScreen::OnFreeFuelButtonPressed() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::SocialInvite);
}

void GetMoreFuelScreen::OnWaitButton() {
  VexaScreenManager::Instance()->PopScreen();
}

void GetMoreFuelScreen::OnUnlimitedFuelButton() {
  FuelUpgradeShopScreen::PushWithProduct(FuelProduct::UnlimitedFuel);
}

void GetMoreFuelScreen::OnUpgradeButton() {
  FuelUpgradeShopScreen::PushWithProduct(FuelProduct::UpgradeTank);
}

// ---- The lesson

void GetMoreFuelScreen::BeginTutorial() {
  // Set even while the lesson waits for another popup, so that the tank does not refill under it.
  FuelManager::Instance().StopFuelRefills = true;
  ScreenTopLevel->SetActive(false);
  mTutorialWaitsForPopUp = PopUpManager::Instance()->isShowingPopUp();
  if (mTutorialWaitsForPopUp) return;
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  Advise("Fuel/RunningDry", &GetMoreFuelScreen::OfferFreeRefill);
}

// The screen is out of sight meanwhile, so the lesson goes on however the popup ends.
void GetMoreFuelScreen::Advise(const char* popUp, void (GetMoreFuelScreen::*then)()) {
  ScreenTopLevel->SetActive(false);
  PopUp advice = PopUp::Named(popUp);
  advice.ConfirmAction = +[] { CommonUI::Instance()->NavBar()->EnableAllButtonOperability(); };
  // The continuation is added to ConfirmAction first and the sum is then copied to KillAction, so
  // either way out frees the bar and goes on.
  advice.KillAction = advice.ConfirmAction += {this, then};
  // If the popup cannot be shown, its ending is run at once; otherwise the bar would stay locked
  // and the lesson would stop here.
  if (!PopUpManager::Instance()->TryShowPopUp(advice)) advice.KillAction();
}

void GetMoreFuelScreen::OfferFreeRefill() {
  ScreenTopLevel->SetActive(true);
  ShowFillPrice(LocalisationManager::Translate("TEXT_COST_BOX_HEADING_FREE"));
  // The button leads to the free refill for now; OnTutorialClickButton() gives it back its usual
  // handler, so that the next press costs gold.
  FillTankButton->SetCallback(this, "OnTutorialClickButton");
  CommonUI::Instance()->NavBar()->ShowBackButton();
}

void GetMoreFuelScreen::OnTutorialClickButton() {
  FillTankButton->SetCallback(this, "OnFillTankButton");
  // Refills are allowed again before the tank is filled, and mInTutorial is cleared before the
  // last popup, whose ending calls RequestBackup() and would otherwise lead back into the lesson.
  FuelManager::Instance().StopFuelRefills = false;
  mInTutorial = false;
  FillTank();
  AudioManager::PlaySound(AudioEvent::Frontend_FuelRefill);
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  Advise("Fuel/Filled", &GetMoreFuelScreen::RequestBackup);
}

// During the lesson a wish to leave brings advice and then the free refill again. Once that has
// been taken, the usual way back is open.
void GetMoreFuelScreen::RequestBackup() {
  if (mInTutorial)
    Advise("Fuel/TriesToLeave", &GetMoreFuelScreen::OfferFreeRefill);
  else
    VexaScreen::RequestBackup();
}
