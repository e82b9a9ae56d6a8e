// The running season: its first prize, what each band of places wins, and how long it lasts.
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "online/seasons/season_countdown_manager.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_server_database.h"
#include "online/seasons/season_utilities.h"
#include "screens/seasons/season_info_prize_bar.h"
#include "screens/seasons/season_poster_screen.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using namespace SeasonParts;

// Activation starts LoadLayout, which hands the season's layout to OnLayoutLoaded. That fills the
// texts, builds one bar for each band and asks ShowCar for the first band's car; once the picture
// has been answered, Enter plays the entrance. A missing layout or an unusable set of prizes goes
// to Leave instead.
class SeasonInfoScreen : public SeasonPosterScreen {
 public:
  ScreenKey ID() const override { return ScreenID::SeasonInfo; }

  void OnActivate(bool alreadyOnStack) override {
    SeasonPosterScreen::OnActivate(alreadyOnStack);
    // An ID of -1 skips the pop-up and goes to LoadLayout, which calls Leave if it finds no layout
    // for it. The pop-up is for an ID that the server data names but the local event database
    // doesn't have.
    if (EventID() == -1 || SeasonEventDatabase::Instance().GetEvent(EventID()))
      StartRoutine(LoadLayout(EventID()));
    else
      SeasonUtilities::ShowDataOutOfDatePopUp({this, &SeasonInfoScreen::OnDataOutOfDatePopUpDismissed});
  }

  void OnAndroidBackButton() override {
    AudioManager::PlaySound(AudioEvent::Frontend_Back);
    Leave();
  }
  void OnContinueButtonClicked() { Leave(); }
  void OnDataOutOfDatePopUpDismissed() { VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop); }

 private:
  // Asked again at each use, in every frame by the countdown too, so the time shown follows a
  // change in the server database. The layout stays the one that was loaded on activation.
  static int EventID() { return SeasonServerDatabase::GetMostRecentActiveSeasonEventID(); }

  void Leave() override {
    // The button, the back button and a failed load can all end here, even one after another. The
    // exchange answers the old value, so only the first call requests the backup.
    if (!std::exchange(mHasLeft, true)) RequestBackup();
  }

  void OnFrame() override {
    if (mHasCountdown)
      TimeRemainingText->Text = ToUpper(SeasonCountdownManager::GetRemainingTimeString(EventID()));
    // The clock has no fade of its own and follows the text: it is off while the text is empty,
    // and during the entrance it comes on once the text is more than half opaque.
    Clock->SetActive(!TimeRemainingText->Text.empty() && TimeRemainingText->Tint.A > 0.5f);
  }

  void OnLayoutLoaded(const SeasonConfiguration& layout) override {
    const int leaderboard = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
    const std::vector<int> bands = SeasonServerDatabase::GetPrizeBands(leaderboard);
    // One prize missing from the local catalogue makes PrizeCarOf answer nothing for its band, and
    // one such band is enough to leave. A band that merely has no car answers an empty string and
    // passes.
    if (bands.size() < 2 ||
        !std::ranges::all_of(bands, [=](int band) { return PrizeCarOf(leaderboard, band).has_value(); }))
      return Leave();

    const SeasonInfoConfiguration& info = layout.SeasonInfo;
    InfoText->Text = LocalisationManager::Translate(info.SeasonBlurb);
    InfoText->MaxWidth = info.SeasonBlurbMaxWidth;
    mHasCountdown = info.CountdownAvailable;

    // Three markers and a fourth for the top span the area: its x and width come from the middle
    // pair, its y and height from the right pair. With left at -3, right at 3, bottom at -2 and
    // top at 1 it is {-3, -2, 6, 3}.
    const Rect whole{MiddleLeft->LocalPosition().x, BottomRight->LocalPosition().y,
                     MiddleRight->LocalPosition().x - MiddleLeft->LocalPosition().x,
                     TopRight->LocalPosition().y - BottomRight->LocalPosition().y};
    // The layout has a delta for each bar it has room for, and further bands get none: six bands
    // with four deltas make four bars.
    for (size_t i = 0; i < std::min(bands.size(), info.PrizeBarEndDeltas.size()); ++i) {
      mBars.push_back(BuildTemplate("SeasonInfoScreen/PrizeBar", PrizeBars)->Get<SeasonInfoPrizeBar>());
      mBars.back()->Setup(layout, leaderboard, bands[i], whole, i);
    }
    // Pictures are taken in turn, so the bars have theirs before this one.
    if (const std::string car = *PrizeCarOf(leaderboard, bands.front()); !car.empty())
      ShowCar(car, info, {this, &SeasonInfoScreen::Enter});
    else
      Enter();
  }

  void Enter() {
    // The offset is meant in the stage's own units, so the world width is divided by the stage's
    // scale. Without that, objects on a shrunken stage would start too near and still be in view.
    const Vector3 left(-GUICamera::ScreenWorldWidth() / Stage->LocalScale().x, 0, 0);
    std::vector<TimedMove> states = {
        LandBackground({Background, BackgroundMask}),
        {.OnEnd = Tween::Plays(AudioEvent::Multiplayer_ResultsStatsBlock, 0.4f)},
        {.Delay = DELAY_FIRST_OBJECTS_MOVEMENT_DURATION,
         .Length = FIRST_OBJECTS_MOVEMENT_DURATION,
         .Ease = Easing::SineIn,
         .Apply = Tween::Together(
             {Tween::Scale(TitleText->Owner(), TITLE_SCALE_START, 1), Tween::Fade(TimeRemainingText, 0, 1),
              Tween::ComeFrom(TitleText->Owner(), {0, GUICamera::ScreenWorldHeight() / 2, 0}),
              Tween::ComeFrom(CarNameBar, left)}),
         .OnEnd =
             Tween::Plays(AudioEvent::Multiplayer_ResultsBonusBlock, DELAY_SECOND_OBJECTS_MOVEMENT_DURATION)},
        {.Delay = DELAY_SECOND_OBJECTS_MOVEMENT_DURATION,
         .Length = SECOND_OBJECTS_MOVEMENT_DURATION,
         .Ease = Easing::SineIn,
         .Apply = Tween::Together(
             {Tween::ComeFrom(CarSprite->Owner(), left), Tween::ComeFrom(InfoText->Owner(), left / 2.0f)}),
         .OnEnd = Tween::Plays(AudioEvent::Multiplayer_SwooshGleam, 0.1f)},
        {.Length = CAR_DETAILS_FADEIN_DURATION,
         .Ease = Easing::SineIn,
         .Apply = Tween::Together({Tween::Fade(CarManufacturerLogo, 0, 1), Tween::Fade(CarNameText, 0, 1)})}};
    // Each bar adds two states, one that carries only its sound and one that moves it in from the
    // right and ends in a shake. The first bar has a delay of its own; the later ones share
    // another.
    for (const Ref<SeasonInfoPrizeBar>& bar : mBars) {
      states.push_back({.OnEnd = Tween::Plays(AudioEvent::Multiplayer_ResultsWinLosePane, 0.25f)});
      states.push_back({.Delay = bar == mBars.front() ? DELAY_INITIAL_PRIZE_BAR_MOVEMENT_DURATION
                                                      : DELAY_PRIZE_BAR_INTERVAL_DURATION,
                        .Length = PRIZE_BAR_MOVEMENT_DURATION,
                        .Ease = Easing::SineIn,
                        .Apply = Tween::ComeFrom(bar->Owner(), -left),
                        .OnEnd = [this] { Shake(); }});
    }
    states.push_back(
        PopIn(ContinueButton, DELAY_PRIZE_BAR_INTERVAL_DURATION + DELAY_INITIAL_PRIZE_BAR_MOVEMENT_DURATION));
    // PopIn gives each button a fixed length of 0.3, which this screen replaces by its own. It
    // must be done while the button's state is still the last in the list.
    states.back().Length = CONTINUE_BUTTON_POPIN_DURATION;
    Play(std::move(states));
  }

  Ref<TextSprite> TimeRemainingText, InfoText;
  Ref<SceneObject> Clock, MiddleRight, MiddleLeft, TopRight, BottomRight, PrizeBars;
  float FIRST_OBJECTS_MOVEMENT_DURATION = 2, DELAY_FIRST_OBJECTS_MOVEMENT_DURATION = 1;
  float SECOND_OBJECTS_MOVEMENT_DURATION = 2, DELAY_SECOND_OBJECTS_MOVEMENT_DURATION = 1;
  float CAR_DETAILS_FADEIN_DURATION = 2, CONTINUE_BUTTON_POPIN_DURATION = 2;
  float PRIZE_BAR_MOVEMENT_DURATION = 2, DELAY_INITIAL_PRIZE_BAR_MOVEMENT_DURATION = 1,
        DELAY_PRIZE_BAR_INTERVAL_DURATION = 1;

  // In the order of the bands, as Enter takes the front one for the first to come in.
  std::vector<Ref<SeasonInfoPrizeBar>> mBars;
  // Until a layout allows a countdown, the first flag keeps OnFrame from writing the remaining
  // time.
  bool mHasCountdown = false, mHasLeft = false;

  FIELDS(SeasonPosterScreen, TimeRemainingText, InfoText, Clock, MiddleRight, MiddleLeft, TopRight,
         BottomRight, PrizeBars, FIRST_OBJECTS_MOVEMENT_DURATION, DELAY_FIRST_OBJECTS_MOVEMENT_DURATION,
         SECOND_OBJECTS_MOVEMENT_DURATION, DELAY_SECOND_OBJECTS_MOVEMENT_DURATION,
         CAR_DETAILS_FADEIN_DURATION, CONTINUE_BUTTON_POPIN_DURATION, PRIZE_BAR_MOVEMENT_DURATION,
         DELAY_INITIAL_PRIZE_BAR_MOVEMENT_DURATION, DELAY_PRIZE_BAR_INTERVAL_DURATION)
  METHODS(SeasonPosterScreen, OnContinueButtonClicked)
};
COMPONENT(SeasonInfoScreen)
