// The league screen: the bank, the next league, and another start.
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "data/currency_database.h"
#include "economy/rp_bonus_manager.h"
#include "handover/race.h"
#include "handover/results.h"
#include "net/polled_network_state.h"
#include "offers/purchase.h"
#include "online/network_replay_manager.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "profile/topics/online_record.h"
#include "race_scene/race/race_controller.h"
#include "screens/online/league/league_advice.h"
#include "screens/online/league/league_bank.h"
#include "screens/online/league/league_header.h"
#include "screens/online/league/league_popups.h"
#include "screens/online/league/league_race.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

using enum LeagueScreen::eMode;

static constexpr int kLeagueRaces = StreakManager::RacesPerLeague;

// ---- The bank

Routine LeagueScreen::BankEarly() {
  // The prizes are pushed right after this, so it waits until the bank has left the screen.
  co_await DoBankSequence(true);
  Mode = OFFERING_RESTART;
  GoOnToPrizes();
}

// A full league below gold leads to the offer of the next one, unless the season has changed. Then
// the bank may leave while the offer begins; otherwise its removal is awaited.
Routine LeagueScreen::BankByItself() {
  const bool hasEarnedNext = mWins >= kLeagueRaces && mLeague != LeagueType::GOLD &&
                             !SeasonFlowManager::EndOfRaceSeasonChangeTriggered;
  co_await DoBankSequence(!hasEarnedNext);
  // Another start is the outcome unless OfferNextLeague replaces the mode, which it does only when
  // the player goes on.
  Mode = OFFERING_RESTART;
  if (hasEarnedNext) co_await OfferNextLeague();
  GoOnToPrizes();
}

// All is paid, and stored, before the show begins. Who has banked on the list of opponents has his cash already.
Routine LeagueScreen::DoBankSequence(bool waitForTransitionOut) {
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  HideAllButtons();
  // This is the index of the race that ended the streak, counted from 0. With 3 wins it is 2 after
  // a win, and 3 after a loss, as the lost race was the fourth.
  const int race = mWonRace ? mWins - 1 : mWins, rp = GetRPBank(race, false);
  // Positions run on through the leagues: the third race of the second league is kLeagueRaces + 2.
  // A loss pays no cash.
  const int cash = mWonRace ? StreakManager::AccumulatedCashPrizeForStreakPosition(
                                  static_cast<int>(mLeague) * kLeagueRaces + race)
                            : 0;
  // The previous amounts must be read before BankIt below. Cash that was banked earlier is in the
  // purse already, so it is taken off: 1000 held with 200 of it banked gives a PreviousCash of
  // 800. BonusRP is the difference between both sums, say 110 - 100 = 10.
  const LeagueBank::Winnings winnings{
      .IsWon = mWonRace,
      .PreviousRP = Player().GetPlayerRP(),
      .RP = rp,
      .BonusRP = GetRPBank(race, true) - rp,
      .BonusPercent = RoundToInt(RPBonusManager::NavBarValue()),
      .PreviousCash = Player().GetCurrentCash() - (StreakManager::HasBanked() ? cash : 0),
      .Cash = cash};
  LeagueBank::LockTopBar(true);
  NetworkReplayManager& replays = NetworkReplayManager::Instance();
  replays.EndStreakAndSendToServer();
  // A streak banked on the list of opponents must not be banked a second time.
  if (mWonRace && !StreakManager::HasBanked()) StreakManager::BankIt();
  if (!replays.rankIsUpToDate()) replays.FakeServerResponseSetRP();

  AudioManager::PlaySound(AudioEvent::Multiplayer_SwooshGleam);
  co_await CurrentHeader().RemoveBarsForBank();
  Bank->Place(mFrame, CurrentHeader().MiddleOfBars());
  co_await Bank->Present(winnings);
  // Without waiting, the bank leaves by its own routine, and the top bar is released while it is
  // still going.
  if (waitForTransitionOut)
    co_await Bank->Remove();
  else
    StartRoutine(Bank->Remove());
  LeagueBank::LockTopBar(false);
}

// Without the races themselves, it goes by what their bars have promised.
int LeagueScreen::GetRPBank(int raceIndex, bool includeBonus) const {
  const NetworkReplayManager& replays = NetworkReplayManager::Instance();
  // A bank of 0 counts as no answer, and the prizes of the bars are added up instead.
  if (const int banked = replays.GetCurrentRPBank(includeBonus)) return banked;
  const auto times = [](int rp, float factor) { return RoundToInt(static_cast<float>(rp) * factor); };
  int rp = StreakManager::AccumulatedRPPrizeForStreakPosition(static_cast<int>(mLeague) * kLeagueRaces +
                                                              raceIndex);
  // The bonus is applied and rounded before the share that a loss leaves: 100 RP with a bonus
  // factor of 1.1 and a multiplier of 0.5 become 110, then 55.
  if (includeBonus) rp = times(rp, RPBonusManager::GetOverallMultiplier());
  return mWonRace ? rp : times(rp, replays.GetCurrentBloggerMultiplier());
}

// ---- The next league. The ranking moves him there, when the mode says so.

Routine LeagueScreen::OfferNextLeague() {
  constexpr int kEntryCards = 2;
  // Read once, so that the record and the branch below agree even if the connection changes during
  // the waits.
  const bool isConnected = PolledNetworkState::IsNetworkConnected();
  // BankByItself rules out gold, so there is always a league above.
  const auto next = static_cast<LeagueType>(static_cast<int>(mLeague) + 1);
  if (isConnected) Player().Online().HasCompletedMultiplayerLeague = true;
  co_await CurrentHeader().EndLeague();
  co_await PopUpManager::NoPopUp();
  // Without a connection he gets the pop-up and no promotion; the mode stays at the offer of
  // another start.
  if (!isConnected)
    co_return co_await PopUpManager::Instance()->TryShowPopUpRoutine(
        PopUp::Named("League/NoPromotion"), PopUpFeatures::Confirm, std::make_shared<PopUpExitState>());
  FrameLights->Mode = LeagueFrameLights::LightMode::NEW_LEAGUE;
  co_await HeaderOf(next).StartLeague(CurrentRaceBarHighlight);
  co_await LeagueAdvice::OnPromotionFrom(mLeague);
  co_await NextPopup->Show(mLeague);
  // Declining leaves the cards, the cash and the mode as they were.
  if (!NextPopup->StartNextLeague()) co_return;
  // The entry is taken before GoOnToPrizes looks at how many cards are in the bank.
  StreakManager::RemoveCardsFromBank(kEntryCards);
  Player().AddCash(CurrencyDatabase::LeagueStartBonus(next));
  // ReadStreak brings him back to this league by this number when a new league is to start and the
  // triple streak is 0.
  Player().Online().KickedOutOfLeague = static_cast<int>(next);  // until he has raced there
  Mode = STARTING_NEW_LEAGUE;
}

// ---- Ways on

void LeagueScreen::GoOnToPrizes() {
  // Cards come first, even when the season has changed, so that prizes already won are still
  // handed out. The ranking follows only if neither case holds.
  const Ref screens = VexaScreenManager::Instance();
  if (StreakManager::CardsBank() >= 1) return screens->PushScreen(ScreenID::DerevADurad);
  if (SeasonFlowManager::EndOfRaceSeasonChangeTriggered) return LeaveOnlineRacing(ScreenID::Invalid);
  screens->PushScreen(ScreenID::RespectRanking);
}

// To the workshop, with this screen over it. A streak that was banked on the list of opponents ends in the frontend.
void LeagueScreen::LeaveOnlineRacing(ScreenKey next) {
  // While the race is there the next screen can only be noted for the frontend. Invalid means
  // nothing beyond the workshop.
  if (RaceController::IfThere()) {
    if (next != ScreenID::Invalid) VexaScreenManager::ScreenToPushWhenInFrontend = next;
    return Handover::FrontendWanted();
  }
  const Ref screens = VexaScreenManager::Instance();
  // The pop comes first, or it would take the new screen off again.
  screens->PopToWorkshop();
  if (next != ScreenID::Invalid) screens->PushScreen(next);
}

// ---- Another start

// The mode stays until he has chosen: after a visit to the shop he is asked again.
Routine LeagueScreen::ShowPlayAgainPopup() {
  co_await NextFrame();
  co_await PopUpManager::NoPopUp();
  co_await LeagueAdvice::OnPlayingAgainAfter(mLeague);
  co_await PlayAgainPopup->Show(mLeague);
  // This returns with the mode unchanged, as the purchase may still be given up.
  if (PlayAgainPopup->Choice() != LeagueType::NONE) co_return BuyRestart(PlayAgainPopup->Choice());
  Mode = CONTINUE_LEAGUE;
  // Reading also clears the flag, so the same pieces are not presented again after a later streak.
  const bool hasNewPieces = std::exchange(DerevADuradScreen::HaveAwardedCarPartSinceStreakStart, false);
  LeaveOnlineRacing(hasNewPieces ? ScreenID::PrizePieceGive : ScreenID::Invalid);
}

void LeagueScreen::BuyRestart(LeagueType league) {
  Purchase purchase{.Item = ItemTypeId("lrt", EnumName(mLeague)),
                    .Cost = {.GoldCost = CurrencyDatabase::GetLeagueRestartCost(league)},
                    .PayWith = CostType::GOLD,
                    .NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_MULTIPLAYER_RESTART"};
  // A free restart makes no sound of a purchase.
  if (purchase.Cost.GoldCost == 0) purchase.Sound.clear();
  // Giving up leads back to the same question. The league changes only in Restart, which runs once
  // the purchase gives its item.
  purchase.OnGivenUp = {this, [this] { StartRoutine(ShowPlayAgainPopup()); }};
  purchase.Give = {this, [this, league](const Purchase::Payment&) { Restart(league); }};
  purchase.AmendRecord = +[](Purchase::Record& record) {
    record = {
        Events::LeagueRestart,
        {{Parameters::Type, "League Restart"}, {Parameters::League, StreakManager::CurrentLeagueName()}}};
  };
  purchase.Begin();
}

void LeagueScreen::Restart(LeagueType league) {
  StreakManager::BeginAnew();
  StreakManager::SetCurrentLeague(static_cast<int>(league));
  Player().Online().KickedOutOfLeague = static_cast<int>(league);
  OpponentCardManager::ClearCardSlots();
  // The screen stays open and is not activated again, so what ReadStreak would have read is set by
  // hand.
  mLeague = league;
  mWins = 0;
  // From here on RequestBackup leaves online racing instead of going back a screen.
  Handover::Results.PlayingAgain = true;
  Mode = STARTING_NEW_LEAGUE;
  StartRoutine(StartLeague(0));
}
