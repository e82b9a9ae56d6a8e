// Fuel for nothing: for watching a video, and for telling others of the game.
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "core/wait_clock.h"
#include "data/ad_database.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "offers/video_for_rewards_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "social/social_controller.h"
#include "social/social_utils.h"
#include "ui/attention.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"

// Offers fuel for a video and handles what comes back from Twitter. Activation hides the Twitter
// buttons, spreads the buttons that remain and then prepares the one for the video. A completed
// tweet is logged and counted, then checked against a limit kept in the profile, and leads to a
// popup that either gives the fuel when confirmed or names the hours still to wait. That path is
// static and works from the profile and managers alone, so it needs no open screen.
class SocialInviteScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::SocialInvite; }
  void OnActivate(bool alreadyOnStack) override;

  void OnVideoAdForFuelButton();
  void OnTwitterButton() { SocialController::SendInviteTweetAction(&SocialInviteScreen::OnTwitterCompleted); }
  void OnTwitterFollowPressed() {
    SocialController::PerformFollowUsOnTwitter({this, &SocialInviteScreen::TwitterUserFollowedUsCallback});
  }

 private:
  static void OnTwitterCompleted(bool success);  // he may have left by then, and has his fuel all the same
  void SpreadButtons();
  void SetUpVideoButton();
  void TwitterUserFollowedUsCallback(bool didFollow);
  static bool CanGiveTwitterReward();  // a yes counts as a reward given
  static void NoRewardThankTwitter();
  static void GiveReward(int pips);

  Ref<DummyTextButton> VideoAdButton, TwitterButton, TwitterFollowButton;
  Ref<SceneObject> ButtonNode;

  FIELDS(VexaScreen, VideoAdButton, TwitterButton, TwitterFollowButton, ButtonNode)
  METHODS(VexaScreen, OnVideoAdForFuelButton, OnTwitterButton, OnTwitterFollowPressed)
};
COMPONENT(SocialInviteScreen)

using State = BaseRuntimeControl::State;
// Used for the amount on the button as well as for the flow it starts, so both concern the same
// video.
static constexpr auto kVideo = VideoForRewardConfiguration::eRewardID::PressForFuel;

void SocialInviteScreen::OnActivate(bool) {
  // Both are hidden before SpreadButtons, which leaves room for active children alone; hidden
  // later, they would leave gaps.
  TwitterButton->Owner()->SetActive(false);
  TwitterFollowButton->Owner()->SetActive(false);
  SpreadButtons();
  SetUpVideoButton();
  SocialController::DoesTwitterUserFollowUsEvent.Add(this,
                                                     &SocialInviteScreen::TwitterUserFollowedUsCallback);
}

// By their names from top to bottom, around the middle.
void SocialInviteScreen::SpreadButtons() {
  // Sorted by name in descending order, so the last name comes first and gets the lowest place.
  // Two buttons land at -0.28 and 0.28, three at -0.42, 0 and 0.42. A single one is put at 0
  // separately, as count - 1 would make the division one by zero.
  std::vector<SceneObject*> buttons;
  for (SceneObject* child : ButtonNode->Children())
    if (child->IsActive()) buttons.push_back(child);
  std::ranges::sort(buttons, std::greater(), &SceneObject::Name);
  const auto count = static_cast<float>(buttons.size());
  for (size_t i = 0; i < buttons.size(); ++i)
    SceneObjectHelper::SetLocalY(
        buttons[i], count == 1 ? 0 : count * 0.14f * (static_cast<float>(i) * 2 / (count - 1) - 1));
}

void SocialInviteScreen::SetUpVideoButton() {
  const VideoForRewardConfiguration* video = AdDatabase::Instance().GetConfiguration(kVideo);
  // A video that is missing or switched off disables the button but leaves it active, so it keeps
  // the place it was just given.
  if (!video || !video->Enabled) return VideoAdButton->SetCurrentState(State::Disabled);
  const int pips = VideoForRewardsManager::Instance().GetRewardAmount(*video);
  VideoAdButton->SetText(LocalisationManager::Format("TEXT_BUTTON_VIDEO_AD_FOR_FUEL", pips), true, true);
}

void SocialInviteScreen::OnVideoAdForFuelButton() {
  // Checked at the press and not on activation, since the connection may change while the screen
  // is open.
  if (BasePlatform::ActivePlatform().IsOnline())
    VideoForRewardsManager::Instance().StartFlow(kVideo);
  else
    PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Deliveries/NoNetwork"));
}

// ---- Twitter

void SocialInviteScreen::OnTwitterCompleted(bool success) {
  if (!success) return;
  // At least one pip, even if the data says 0 or less.
  const int pips = std::max(1, CurrencyDatabase::CurrencyData().Fuel.TwitterInviteFuelGain);
  // Logging and counting come before the limit, so tweets that earn nothing are included in both.
  Log::AnEvent(Events::SocialInteraction, {{Parameters::Pltfrm, "Twitter"},
                                           {Parameters::Intfrm, "Invite"},
                                           {Parameters::Dfuel, std::to_string(pips)}});
  ++Player().Sharing().CumulativeTweets;
  // Ask once per tweet, because a yes has already used up one of the rewards.
  if (!CanGiveTwitterReward()) return NoRewardThankTwitter();
  PopUp popUp = PopUp::Named("Invitations/Fuel");
  popUp.FillBody(pips);
  // The amount is copied into the action, which has no object to depend on. The fuel comes with
  // the confirmation, while the reward was counted beforehand.
  popUp.ConfirmAction = {nullptr, [pips] { GiveReward(pips); }};
  Attention::Await({.Says = popUp});
}

// Three in a row; then a day must pass.
bool SocialInviteScreen::CanGiveTwitterReward() {
  PlayerProfile& player = *PlayerProfile::Active();
  // The day runs from the latest reward, as the time is renewed with each one. After rewards at 9,
  // 10 and 11 o'clock, the count starts again from 0 once it is past 11 on the next day. A refusal
  // leaves the time alone and so doesn't prolong the wait.
  if (player.Sharing().TwitterInviteFuelRewardsTime.AddDays(1) < WaitClock::Now())
    player.Sharing().TwitterInviteFuelRewardsCount = 0;
  // Counts of 0, 1 and 2 pass and become 1, 2 and 3; the fourth attempt finds 3 and is refused.
  if (player.Sharing().TwitterInviteFuelRewardsCount > 2) return false;
  player.Sharing().TwitterInviteFuelRewardsTime = WaitClock::Now();
  ++player.Sharing().TwitterInviteFuelRewardsCount;
  return true;
}

void SocialInviteScreen::NoRewardThankTwitter() {
  const TimeSpan since = WaitClock::Now() - Player().Sharing().TwitterInviteFuelRewardsTime;
  PopUp popUp = PopUp::Named("Invitations/NoFuel");
  // Hours left, with a begun hour counted in full: 5.5 hours after the last reward gives 24 - 5 =
  // 19. The lower bound keeps the popup from saying 0 when exactly a day has passed.
  popUp.FillBody(std::max(1, 24 - static_cast<int>(std::floor(since.TotalHours()))));
  Attention::Await({.Says = popUp});
}

void SocialInviteScreen::GiveReward(int pips) {
  FuelManager::Instance().AddFuel(pips, FuelReplenishTimeUpdateAction::KEEP, FuelAnimationLockAction::OBEY);
  Log::AnEvent(Events::InviteFriend,
               {{Parameters::Dfuel, std::to_string(pips)}, {Parameters::InvtTyp, "twitter"}});
}

void SocialInviteScreen::TwitterUserFollowedUsCallback(bool didFollow) {
  if (!didFollow) return;
  // The award popup is for those whose profile doesn't have them as followers yet. The button is
  // disabled either way, if it still exists when the answer arrives.
  if (!Player().Sharing().HasFollowedUsOnTwitter) SocialUtils::ShowTwitterFollowFuelAwardPopUp();
  if (TwitterFollowButton) TwitterFollowButton->SetCurrentState(State::Disabled);
}
