/*
 * Introduces a running season by its first prize car and then leads on to the career map.
 * Activation marks the season in the profile and loads the layout; OnLayoutLoaded sets the text
 * and picks the car, and Enter plays the entrance once the picture has been answered. The continue
 * button hands over to a listener if there is one. Without a layout or a car the screen moves on
 * with no entrance at all.
 */
#include "screens/seasons/season_intro_screen.h"

#include "audio/audio_event.h"
#include "engine/base/log.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(SeasonIntroScreen)

using namespace SeasonParts;

void SeasonIntroScreen::OnActivate(bool alreadyOnStack) {
  SeasonPosterScreen::OnActivate(alreadyOnStack);
  if (alreadyOnStack) LogInfo("This screen is not designed to be pushed when already on the stack ");
  Player().Online().SeasonFirstTimeInCurrent = true;
  // The base clears only the two backgrounds. The stripe belongs to this screen and lands with
  // them in Enter, so it has to start out unseen as well.
  Stripe->Tint.A = 0;
  StartRoutine(LoadLayout(SeasonServerDatabase::GetMostRecentActiveSeasonEventID()));
}

void SeasonIntroScreen::OnLayoutLoaded(const SeasonConfiguration& layout) {
  IntroText->Text = LocalisationManager::Translate(layout.SeasonIntro.SeasonBlurb);
  IntroText->MaxWidth = layout.SeasonIntro.SeasonBlurbMaxWidth;
  const int leaderboard = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  const std::vector<int> bands = SeasonServerDatabase::GetPrizeBands(leaderboard);
  // An unknown prize, a band without a car and a list of fewer than two bands all come down to an
  // empty string here, and so to leaving.
  const std::string car = bands.size() > 1 ? PrizeCarOf(leaderboard, bands.front()).value_or("") : "";
  if (car.empty()) return Leave();
  ShowCar(car, layout.SeasonIntro, {this, &SeasonIntroScreen::Enter});
}

void SeasonIntroScreen::Enter() {
  const Vector3 left(-GUICamera::ScreenWorldWidth() / Stage->LocalScale().x, 0, 0);
  Play({LandBackground({Background, BackgroundMask, Stripe}),
        {.Length = LAUREL_FADE_IN_DURATION,
         .Ease = Easing::SineIn,
         .Apply = Tween::Fade(Laurel, 0, 1),
         .OnEnd = Tween::Plays(AudioEvent::Multiplayer_ResultsStatsBlock, DELAY_TITLE_MOVE_IN + 0.2f)},
        {.Delay = DELAY_TITLE_MOVE_IN,
         .Length = TITLE_MOVE_IN_DURATION,
         .Ease = Easing::SineIn,
         .Apply = Tween::Together(
             {Tween::Scale(TitleText->Owner(), TITLE_SCALE_START, 1),
              Tween::ComeFrom(TitleText->Owner(), {0, GUICamera::ScreenWorldHeight() / 2, 0})}),
         .OnEnd =
             [this] {
               Tween::Plays(AudioEvent::Multiplayer_ResultsBonusBlock, 0.2f)();
               // The button gets a routine of its own, so it doesn't hold up the moves that
               // follow, nor wait for them.
               StartRoutine(Tween::Play(PopIn(ContinueButton, 0.5f)));
             }},
        {.Delay = DELAY_EVERYTHING_MOVE_IN,
         .Length = FINISH_MOVE_EVERYTHING_IN_DURATION,
         .Ease = Easing::SineIn,
         .Apply =
             Tween::Together({Tween::ComeFrom(CarSprite->Owner(), left), Tween::ComeFrom(CarNameBar, left),
                              Tween::ComeFrom(IntroText->Owner(), -left / 2.0f)}),
         .OnEnd = [this] { CarSparkParticles->Play(); }}});
}

void SeasonIntroScreen::OnFrame() {
  TurnShine(*Laurel);
}

void SeasonIntroScreen::OnConfirm() {
  OnConfirmEvent.Empty() ? MoveToNextScreen() : OnConfirmEvent();
}

void SeasonIntroScreen::MoveToNextScreen() {
  const Ref screens = VexaScreenManager::Instance();
  // The preview returns before StartAfresh, which would set the player's respect to 0.
  if (VexaScreenManager::IsPreview()) return screens->PopToScreen(ScreenID::FancyDebug);
  // Respect and the last played season are reset only when no leaderboard of a competed season is
  // known.
  if (SeasonServerDatabase::GetMostRecentCompetedSeasonStandingsLeaderboardID() == -1) StartAfresh();
  screens->PopToScreen(ScreenID::CareerModeMap);
}
