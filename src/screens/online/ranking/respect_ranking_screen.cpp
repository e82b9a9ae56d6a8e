/*
 * Takes the player from a request to the server, through the show of his rank, to the next screen.
 * OnFrame is the hub: it polls the request, notices the end of the animation and leaves the screen
 * once OnContinue has set the flag for it. A finished request leads to a pop-up or to filled rows
 * and AnimPlay, after which ShowTweetPopupOrContinue brings the button back. The virtual steps let
 * a derived screen bring its own board, request and exit.
 */
#include "screens/online/ranking/respect_ranking_screen.h"

#include "audio/audio_manager.h"
#include "engine/app/screen.h"
#include "engine/base/random.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective.h"
#include "guidance/objective_manager.h"
#include "handover/race.h"
#include "offers/pop_up_database.h"
#include "online/network_replay_manager.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "platform/base_device.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "screens/online/ranking/leaderboard_entry.h"
#include "screens/online/ranking/leaderboard_screen_base.h"
#include "screens/online/ranking/rank_change_arrow.h"
#include "social/social_controller.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/anim_loader.h"
#include "widgets/bars/common_ui.h"

COMPONENT(RespectRankingScreen)

namespace {

using Texts = LocalisationManager;

LeaderboardManager& RespectLeaderboard() {
  return NetworkReplayManager::Instance().Leaderboard;
}

const char* TitleOfLastStreak() {
  if (StreakManager::GetLastStreakResult() != StreakManager::eStreakResult::Won)
    return "TEXT_MULTIPLAYER_STREAK_LOST";
  return StreakManager::HasBanked() ? "TEXT_MULTIPLAYER_STREAK_BANKED" : "TEXT_MULTIPLAYER_STREAK_EARNED";
}

// Runs before the League screen is pushed, so that it opens on the new league with a fresh streak
// and no opponents left in the card slots.
void MoveToNextLeague() {
  StreakManager::SetCurrentLeague(StreakManager::CurrentLeague() + 1);
  StreakManager::BeginAnew();
  OpponentCardManager::ClearCardSlots();
}

}  // namespace

bool RespectRankingScreen::IsDebugging() {
  return VexaScreenManager::IsPreview();
}

// ---- Arriving

void RespectRankingScreen::OnCreate() {
  for (SceneObject* slot : EntryParents) {
    // The size before a row is added is its index, so the second slot gets the player's look.
    // EntryParents has to follow Row and hold a slot for each of its four values, since mEntries
    // is indexed by Row.
    const Asset<Template>& look = mEntries.size() == kPlayer ? PlayerEntryTemplate : OtherEntryTemplate;
    mEntries.emplace_back(look->Build(slot)->Get<LeaderboardEntry>())->HideDivider();
    slot->SetLayerOfAll(Owner()->Layer());
  }
  // Has to be measured before FitToScreen shrinks the container, or the scale would be worked out
  // from an already scaled width.
  mHalfWidth = MainContainer->Position().x - mEntries[kPlayer]->RankChangeArrow->TextLeftEdgeXPos();
}

void RespectRankingScreen::OnActivate(bool) {
  const int id = GetRealLeaderboardId();
  SetupUI(id);
  FitToScreen();
  Screen::Resized.Add(this, &RespectRankingScreen::FitToScreen);
  Animations->Reset();
  ShowContinueButton(false);
  mEntries[kPlayer]->ShowPlayersPicture();
  if (IsDebugging()) return;
  if (id == LeaderboardScreenBase::DUMMY_DATA_LEADERBOARDID) return OnNetworkRequestFinished();
  StartNetworkRequest(id);
  mWaitingOnData = true;
  LoadingInfo->SetActive(true);
  StartRoutine(OfferToGoOnWithoutData());
}

void RespectRankingScreen::OnDeactivate() {
  AudioManager::StopSound(AudioEvent::Multiplayer_RespectScreen);
}

void RespectRankingScreen::FitToScreen() {
  // Half the screen over half the rows: a screen 10 wide and a half width of 6 give 0.83, while a
  // screen 16 wide would give 1.33 and is held at 1.
  const float scale = std::min(1.0f, ScreenSizeInUnits().x / 2 / mHalfWidth);
  MainContainer->Parent()->SetLocalScale({scale, scale, 1});
}

void RespectRankingScreen::SetupUI(int leaderboardId) {
  SubtitleText->Text = LeaderboardScreenBase::TitleOf(leaderboardId);
  SetTitleText(Texts::Translate(TitleOfLastStreak()));
  // The exchange stands first so that the flag is used up whatever the previous rank is. A
  // previous rank of 0 leaves nothing to compare with.
  if (std::exchange(Player().Online().SeasonFirstTimeInCurrent, false) ||
      Player().PreviousPlayerWorldRank == 0)
    HideRankChangeArrow();
  CommonUI::Instance()->SetRankBars(eRankBarMode::MULTIPLAYER_RANK, true);
  ButtonNext->SetText("TEXT_MULTIPLAYER_RPSCREEN_CONTINUEBUTTON", false, true);
}

void RespectRankingScreen::SetTitleText(const std::string& text) {
  constexpr float kRoom = 4.5f;
  TitleText->Text = text;
  Texts::AdjustText(*TitleText, kRoom);
}

void RespectRankingScreen::HideRankChangeArrow() {
  mEntries[kPlayer]->RankChangeArrow->ShowRankChangeArrow(false);
}

void RespectRankingScreen::OnFrame() {
  // Everything waits for the pop-up: a request or animation that ends meanwhile is taken up in the
  // first frame without one.
  if (PopUpManager::Instance()->isShowingPopUp()) return;
  if (mShow == Show::Playing && Animations->Finished()) StartRoutine(ShowTweetPopupOrContinue());
  if (std::exchange(mGotoNextScreen, false)) return OnGotoNextScreen();
  if (mWaitingOnData && !RespectLeaderboard().IsRequestingLeaderboards()) OnRequestOver();
}

// ---- The server

int RespectRankingScreen::GetRealLeaderboardId() const {
  return SeasonFlowManager::LastPlayedMultiplayerLeaderboardID;
}

void RespectRankingScreen::StartNetworkRequest(int /*leaderboardId*/) {
  RespectLeaderboard().RequestActiveLeaderboards(false);
}

const EventLeaderboard* RespectRankingScreen::GetLeaderboardData() const {
  return RespectLeaderboard().GetLeaderboard(SeasonFlowManager::LastPlayedMultiplayerLeaderboardID);
}

Routine RespectRankingScreen::OfferToGoOnWithoutData() {
  constexpr float kPatience = 5;
  co_await Seconds(kPatience);
  // The request isn't given up. If its answer comes later and he hasn't pressed the button, the
  // show can still begin, and AnimPlay then hides the button again.
  if (mWaitingOnData) ShowContinueButton(true);
}

// The button is there unless the show begins: another popup may take the place of one that leads on.
void RespectRankingScreen::OnRequestOver() {
  mWaitingOnData = false;
  LoadingInfo->SetActive(false);
  ShowContinueButton(true);
  if (RespectLeaderboard().HadError())
    PopUpDatabase::Common.ShowLeaderboardErrorPopup({this, &RespectRankingScreen::OnContinue},
                                                    "TEXT_RP_NOT_READY_SKIP");
  else
    OnNetworkRequestFinished();
}

void RespectRankingScreen::OnNetworkRequestFinished() {
  Player().Seen().MultiplayerTutorial_HasSeenRespectScreen = true;
  // The ended season is tested before the data, so he is told of it even when the board is missing
  // too.
  if (SeasonFlowManager::EndOfRaceSeasonChangeTriggered) return ShowPopUpThatGoesOn("Ranking/SeasonEnded");
  if (!GetLeaderboardData()) return ShowUnavailablePopUp();
  PopulateEntries();
  if (!ExplainRespect()) AnimPlay();
}

void RespectRankingScreen::ShowUnavailablePopUp() {
  ShowPopUpThatGoesOn("Ranking/Unavailable");
}

void RespectRankingScreen::ShowPopUpThatGoesOn(const char* name) {
  PopUp popUp = PopUp::Named(name);
  popUp.ConfirmAction = {this, &RespectRankingScreen::OnContinue};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// After his first win. True when the show has to wait for her.
bool RespectRankingScreen::ExplainRespect() {
  Objective* objective = ObjectiveManager::Instance()->CurrentMultiplayerObjective();
  return objective && objective->ExplainRespect({this, &RespectRankingScreen::AnimPlay});
}

// ---- The rows

void RespectRankingScreen::PopulateEntries() {
  const EventLeaderboard* board = GetLeaderboardData();
  if (!board) return;
  SeasonFlowManager::OnRespectRankingResults(board->leaderboard_id);
  // Below and above speak of the rank number: for a player ranked 50, peersBelow ends with the one
  // just ahead, say 49, and peersAbove begins with the one just behind, say 51. Either may be
  // empty, as for the first in rank.
  const std::vector<EventPeerRanking>&ahead = board->peersBelow, &behind = board->peersAbove;
  mEntries[kAhead]->Populate(ahead.empty() ? nullptr : &ahead.back());
  mEntries[kPlayer]->Populate(board->currentSeasonRank, board->currentSeasonRP, Player().DisplayName(),
                              LeaderboardScreenBase::PlayersUserID(), true);
  mEntries[kBehind]->Populate(behind.empty() ? nullptr : &behind[0]);
  mEntries[kSecondBehind]->Populate(behind.size() < 2 ? nullptr : &behind[1]);
  SetupPositionSticker(board->currentSeasonRank);
  SetupRankChangeArrow();
}

// Bands count from 0, ranks from 1.
void RespectRankingScreen::SetupPositionSticker(int rank) {
  using Seasons = SeasonServerDatabase;
  const int season = ID() == ScreenID::SeasonResult
                         ? Seasons::GetMostRecentFinishedSeasonStatusLeaderboardID()
                         : Seasons::GetMostRecentActiveSeasonLeaderboardID();
  // Takes the first band that reaches the rank, so the bands have to come smallest first. With
  // bands of 10, 100 and 1000 places, rank 57 passes over 10 and shows the top 100. Beyond the
  // last band the sticker isn't touched.
  for (const int band : Seasons::GetPrizeBands(season)) {
    const int last = SeasonServerDatabase::PlacesIn(band);
    if (rank > last) continue;
    PositionStickerText->Text = Seasons::IsRunnerUpPrizeBand(season, band)
                                    ? Texts::Translate("TEXT_RUNNER_UP")
                                    : Texts::Format("TEXT_SEASONPRIZE_TOP_X", NumberFormat::Thousands(last));
    Texts::AdjustText(*PositionStickerText, 0.84f);
    return Sticker->SetActive(true);
  }
}

void RespectRankingScreen::SetupRankChangeArrow() {
  using enum RankChangeType;
  if (Player().PreviousPlayerWorldRank == 0) return;
  // A smaller rank is better, so previous minus present is the gain: from 120 to 100 gives 20 and
  // UP, from 100 to 120 gives -20 and DOWN with the text 20.
  const int gained = std::max(0, Player().PreviousPlayerWorldRank) - std::max(0, Player().PlayerWorldRank);
  mEntries[kPlayer]->RankChangeArrow->SetRankChangeArrow(
      gained > 0   ? UP
      : gained < 0 ? DOWN
                   : NO_CHANGE,
      gained == 0 ? "" : NumberFormat::Thousands(std::abs(gained)));
}

// ---- The show

void RespectRankingScreen::AnimPlay() {
  // Nothing sets mShow back, so only the first call starts the show, and later ones do nothing.
  if (mShow != Show::NotBegun) return;
  mShow = Show::Playing;
  ShowContinueButton(false);
  Animations->Play();
  AudioManager::PlaySound(AudioEvent::Multiplayer_RespectScreen);
}

void RespectRankingScreen::OnAnimationSkipTap() {
  if (mShow == Show::Playing) AnimFinish();
}

void RespectRankingScreen::AnimFinish() {
  Animations->Finish();
  AudioManager::StopSound(AudioEvent::Multiplayer_RespectScreen);
  StartRoutine(ShowTweetPopupOrContinue());
}

Routine RespectRankingScreen::ShowTweetPopupOrContinue() {
  mShow = Show::Over;
  // The streak is still whole here, since MoveToNextLeague begins it anew only on leaving. It has
  // to equal RacesPerLeague, so the offer comes just when the league has been won.
  if (StreakManager::CurrentStreak() == StreakManager::RacesPerLeague &&
      !BaseDevice::ActiveDevice()->IsLowMemoryDevice()) {
    const std::string league = ToUpper(StreakManager::CurrentLeagueName());
    const auto anyOf = [&](const char* part) {
      // Title and body each draw their own number, so TITLE_2 may stand over BODY_1 and every
      // title has to suit every body.
      return Format("TEXT_POPUPS_MULTIPLAYER_{0}_LEAGUE_WON_TWEETOFFER_{1}_{2}", league, part,
                    GameRandom().Range(1, 4));
    };
    PopUp offer = PopUp::Named("Ranking/ShareLeague");
    offer.Title = anyOf("TITLE");
    offer.BodyText = anyOf("BODY");
    const auto answer = std::make_shared<PopUpExitState>();
    co_await PopUpManager::Instance()->TryShowPopUpRoutine(
        offer, PopUpFeatures::Confirm | PopUpFeatures::Cancel, answer);
    if (answer->Value == PopUpExit::Confirm) SocialController::SendLeagueWonTweet(league);
  }
  ShowContinueButton(true);
}

// ---- Going on

void RespectRankingScreen::ShowContinueButton(bool show) {
  ButtonNext->Show(show);
}

void RespectRankingScreen::OnContinue() {
  // Only marks the wish to go on; OnFrame leaves once no pop-up is showing. Ending the wait keeps
  // a late answer from opening the show.
  mWaitingOnData = false;
  mGotoNextScreen = true;
}

void RespectRankingScreen::OnGotoNextScreen() {
  const Ref screens = VexaScreenManager::Instance();
  // Three ways out: from the frontend back to the screen below, after a race to the frontend when
  // the season has changed, and otherwise on to the League screen.
  if (SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return screens->PopScreen();
  if (SeasonFlowManager::EndOfRaceSeasonChangeTriggered) return Handover::FrontendWanted();
  if (LeagueScreen::Mode == LeagueScreen::eMode::STARTING_NEW_LEAGUE) MoveToNextLeague();
  screens->PushScreen(ScreenID::League);
}
