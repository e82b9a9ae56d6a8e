// A boss is beaten, and the next tier is open. From here he asks for his rematch.
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/boost_nitrous.h"
#include "career/race_event_query.h"
#include "core/metrics_log.h"
#include "economy/notification_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/story/tier_bar.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "widgets/bars/common_ui.h"

// Presents the newly opened tier with its titles, bar and backdrop, and passes on to the next
// screen when it is closed. The tier is the highest one unlocked at that moment, so it has to be
// unlocked before the screen is opened.
class TierUnlockedScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::TierUnlocked; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

  void OnActivate(bool) override {
    // Navigation is held for as long as the screen is active; OnDeactivate lets it go again.
    CommonUI::Instance()->NavBar()->SetStopNavInteraction(true);
    const Ref audio = AudioManager::Instance();
    audio->FadeMusicForSFX(audio->TierUnlockedMusicFadeLevel, audio->TierUnlockedMusicFadeDuration, 0);
    // ShowTier makes the titles transparent and SetUpButtons disables sharing, so both come before
    // Celebrate, which brings them in.
    ShowTier();
    SetUpButtons();
    UpdateReminder();
    Player().Offers().PostSuperNitrousDealShownThisTier = false;
    StartRoutine(Celebrate());
  }

  void OnDeactivate() override {
    CommonUI::Instance()->NavBar()->SetStopNavInteraction(false);
    // Celebrate brings the music back itself when it gets that far. If the player leaves earlier
    // it is done here, or the music would stay at its lowered level.
    if (!mIsMusicBack) BringMusicBack();
  }

  void OnCloseButton() {
    MyTierBar->StopAnimation();
    Log::AnEvent(Events::TierCompleted);
    Player().Seen().StoryToTell = {};
    // Set before the swap, so that it is in place when the next screen comes up.
    Handover::Story.TierForChallenge = BoostNitrous::GetBestBoostNitrousTierForUser();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::HighStakesChallenge);
  }

  void OnShareButton() {
    SocialController::OnShareButton(SocialController::MessageType::UNLOCK_TIER, std::to_string(TierNumber()),
                                    false);
  }

 private:
  // The class counts from 0 and the tier's number from 1: a highest class with the value 1 gives
  // 2, and so the picture Backdrop_Tier2.
  static int TierNumber() { return static_cast<int>(RaceEventQuery::HighestUnlockedClass()) + 1; }

  void ShowTier() {
    MyTierBar->SetTier(RaceEventQuery::HighestUnlockedClass());
    MyTitle->Text = LocalisationManager::Translate("TEXT_TIER_UNLOCKED_CONGRATULATIONS_TITLE");
    MySubTitle->Text = LocalisationManager::Translate("TEXT_TIER_UNLOCKED_CONGRATULATIONS_SUB_TITLE");
    MyTitle->Tint.A = MySubTitle->Tint.A = 0;
    Backdrop->Picture = Texture::Load(Format("CrewBackdrops/Backdrop_Tier{0}", TierNumber()));
  }

  void SetUpButtons() {
    // Celebrate makes it active at its end, so nothing can be shared before the bar has come to
    // rest.
    TwitterButton->SetCurrentState(BaseRuntimeControl::State::Disabled);
    SetShareButtonString();
    SocialController::OnGivenSocialReward.Add(this, &TierUnlockedScreen::SetShareButtonString);
    // The flag from Poses goes straight to HideButtons, where true takes both buttons away and
    // false puts them back, so they can be kept out of the picture.
    ScreenshotCapture::Poses.Add(this, &TierUnlockedScreen::HideButtons);
  }

  void HideButtons(bool hide) {
    for (DummyTextButton* button : {&*ContinueButton, &*TwitterButton}) button->Owner()->SetActive(!hide);
  }

  void SetShareButtonString() { TwitterButton->SetText("TEXT_MENU_ICON_SHARE", false, true); }

  // It is the new tier's boss who calls him back now.
  static void UpdateReminder() {
    NotificationManager::Active().FindMatchReplace(
        NotificationManager::ID_TRASHTALK,
        LocalisationManager::Format("TEXT_NOTIFICATIONS_DAY1_TRASHTALK",
                                    CrewChatter::GetLeaderName(TierNumber())));
  }

  Routine Celebrate() {
    AudioManager::PlaySound(AudioEvent::Misc_TierUnlock);
    co_await Tween::Play({.Length = TitlesAlpha.LastTime(), .Apply = [this](float share) {
                            MyTitle->Tint.A = MySubTitle->Tint.A =
                                TitlesAlpha.At(share * TitlesAlpha.LastTime());
                          }});
    MyTierBar->PlayAnimation();
    // The bar plays in a routine of its own, so this one has to watch for its end. PlayAnimation
    // has just cleared the flag, so an earlier run can't end the wait.
    co_await Until([this] { return MyTierBar->AnimationFinished(); });
    BringMusicBack();
    TwitterButton->SetCurrentState(BaseRuntimeControl::State::Active);
  }

  void BringMusicBack() {
    // Tells OnDeactivate that the fade back has been started, so it isn't started a second time.
    mIsMusicBack = true;
    const Ref audio = AudioManager::Instance();
    audio->FadeMusicForSFX(1, audio->TierUnlockedMusicFadeDuration, audio->TierUnlockedMusicFadeDelay);
  }

  Ref<TextSprite> MyTitle, MySubTitle;
  Ref<TierBar> MyTierBar;
  Ref<Sprite> Backdrop;
  Curve TitlesAlpha;
  Ref<DummyTextButton> ContinueButton, TwitterButton;

  bool mIsMusicBack = false;

  FIELDS(VexaScreen, MyTitle, MySubTitle, MyTierBar, Backdrop, TitlesAlpha, ContinueButton, TwitterButton)
  METHODS(VexaScreen, OnCloseButton, OnShareButton)
};
COMPONENT(TierUnlockedScreen)
