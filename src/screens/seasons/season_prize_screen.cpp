/*
 * Hands out the waiting season prizes one after another. GetNextPrizeToAward puts the next one
 * into mPrize, which the other steps read, and StartShowingPrize shows it, after waiting for a
 * picture if it is a car. A prize from another leaderboard than the one shown last begins with the
 * results, and OnContinue leads from them to RevealPrize; otherwise the reveal comes directly.
 * OnClaimPrize awards and logs the prize, takes the next and starts over, until none is left and
 * the workshop opens.
 */
#include "screens/seasons/season_prize_screen.h"

#include <numbers>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "core/vexa_date_time.h"
#include "economy/currency_utils.h"
#include "engine/base/log.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_prize_system_manager.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "screens/seasons/season_parts.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(SeasonPrizeScreen)

using namespace SeasonParts;
using Type = SeasonPrizeMetadata::ePrizeType;
using State = BaseRuntimeControl::State;

namespace {

constexpr int kRunnersUp = 100'000'000;  // a band that everybody is in
constexpr Vector3 kLeft{-3, 0, 0};

std::string GetSeasonString(int leaderboardID) {
  // Widened before subtracting, so that the difference of two ints can't overflow.
  const int64_t seasonsAgo =
      int64_t{SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID()} - leaderboardID;
  // With leaderboard 12 running, 12 is this season and 11 the last. Everything else gets the
  // general wording, an ID above the running one too.
  if (seasonsAgo != 0 && seasonsAgo != 1) return LocalisationManager::Translate("TEXT_IN_A_PREVIOUS_SEASON");
  const std::string season =
      LocalisationManager::Translate(seasonsAgo == 0 ? "TEXT_THIS_SEASON" : "TEXT_LAST_SEASON");
  // The phrase goes into the middle of a sentence, so only its first word is lowered: "Letzte
  // Saison" becomes "letzte Saison". Without a space, find answers npos, and the minimum cuts that
  // to the length, so the whole text is lowered and the second substr is empty.
  const size_t firstWord = std::min(season.find(' '), season.size());  // German nouns keep their capital
  return LocalisationManager::Format("TEXT_SEASONPRIZE_WHEN",
                                     ToLower(season.substr(0, firstWord)) + season.substr(firstWord));
}

// Answers a function to be used as OnBegin. The object stays switched off until its move begins,
// so it isn't seen waiting at its place.
std::function<void()> SlidesIn(Ref<SceneObject> object) {
  return [=] {
    object->SetActive(true);
    AudioManager::PlaySound(AudioEvent::Frontend_UISlide);
  };
}

TimedMove FromTheSide(Ref<TextSprite> text, float delay, Vector3 offset) {
  return {.Delay = delay,
          .Length = 0.3f,
          .Ease = Easing::CubicOut,
          .Apply = Tween::Together({Tween::Fade(text, 0, 1), Tween::ComeFrom(text->Owner(), offset)}),
          .OnBegin = SlidesIn(text->Owner())};
}

void LogPrize(const SeasonPrizeIdentifier& prize) {
  const SeasonEventMetadata* event = SeasonServerDatabase::GetEventForLeaderboard(prize.LeaderboardID);
  // A leaderboard without a known event is still logged, with an empty event ID.
  Log::AnEvent(Events::SeasonPrize, {{Parameters::SsnAwded, event ? std::to_string(event->ID) : ""},
                                     {Parameters::SsnPID, std::to_string(prize.PrizeID)},
                                     {Parameters::SsnAwdT, VexaDateTime::UtcNow().ToString()}});
}

}  // namespace

bool SeasonPrizeScreen::HasBackButton() const {
  return VexaScreenManager::IsPreview();
}

void SeasonPrizeScreen::OnActivate(bool alreadyOnStack) {
  // What was shown is gone with the screen, and the prize is still waiting: it is shown again.
  if (alreadyOnStack) LogWarning("This screen isn't designed to be activated while on the stack");
  CommonUI::Instance()->HideAll();
  CongratulationsText->Text = LocalisationManager::Translate("TEXT_SEASONPRIZE_CONGRATULATIONS");
  GetNextPrizeToAward();
  StartShowingPrize();
}

void SeasonPrizeScreen::OnDeactivate() {
  CommonUI::Instance()->ShowAll();
}

void SeasonPrizeScreen::OnFrame() {
  constexpr float kCardWidth = 4.8f;
  FitToScreen(*Stage, kCardWidth);
}

void SeasonPrizeScreen::UpdateSeasonLastPrizeCheckLeaderboardIDToCurrent() {
  const int current = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  // Without a profile there is nowhere to write, and an ID of -1 would overwrite the last one that
  // was noted.
  if (!PlayerProfile::Active() || current == -1) return;
  Player().Online().SeasonLastPrizeCheckLeaderboardID = current;
}

void SeasonPrizeScreen::GetNextPrizeToAward() {
  mPrize = SeasonPrizeSystemManager::Instance().GetNextPrize();
  // Running out of prizes is what marks the current leaderboard as checked; while one is waiting,
  // the mark stays as it was.
  if (mPrize)
    SeasonText->Text = GetSeasonString(mPrize->LeaderboardID);
  else
    UpdateSeasonLastPrizeCheckLeaderboardIDToCurrent();
}

// To be called only while mPrize holds a prize whose metadata is known, as both are used without a
// test.
const SeasonPrizeMetadata& SeasonPrizeScreen::Prize() const {
  return *SeasonPrizeDatabase::Instance().GetPrizeMetadata(*mPrize);
}

void SeasonPrizeScreen::HideButtons() {
  for (DummyTextButton* button : {ContinueButton, CollectButton}) button->SetCurrentState(State::Hidden);
}

void SeasonPrizeScreen::StartShowingPrize() {
  HideButtons();
  // With nothing to show, the collect button alone is offered. Pressing it makes OnClaimPrize look
  // once more for a prize and then go to the workshop.
  if (!mPrize) return CollectButton->SetCurrentState(State::Active);
  // Clears away what the prize before left on the card. RevealPrize switches on only what belongs
  // to the new one.
  for (SceneObject* object : {SeasonPrizeCarSnapshot->Owner(), PrizeGold.Get(), PrizeCash.Get(),
                              PrizePlate.Get(), YouHaveWonText->Owner(), PrizeNameText->Owner()})
    object->SetActive(false);
  if (Prize().Type != Type::Car) return StartAnimationSequence();
  // While the car's picture is being made, the loading sign stands in for the card.
  // StartAnimationSequence swaps them back.
  BackgroundCard->SetActive(false);
  CongratulationsText->Owner()->SetActive(false);
  loadingNode->SetActive(true);
  RequestCarPicture(Prize().Data, 1024, Prize().AwardedCarIsPro, {this, &SeasonPrizeScreen::OnCarPictured});
}

void SeasonPrizeScreen::OnCarPictured(Asset<Texture> picture) {
  SeasonPrizeCarSnapshot->Picture = picture;
  // Without a picture the sprite is made transparent and the sequence goes on, so the car can
  // still be named and claimed.
  SeasonPrizeCarSnapshot->Tint.A = picture ? 1 : 0;
  StartAnimationSequence();
}

void SeasonPrizeScreen::StartAnimationSequence() {
  loadingNode->SetActive(false);
  BackgroundCard->SetActive(true);
  // The exchange notes the new ID and answers the one before, so prizes in a row from one
  // leaderboard show the results once. For leaderboards 7, 7 and 8, they come before the first and
  // the third prize.
  if (std::exchange(mShownLeaderboardID, mPrize->LeaderboardID) != mPrize->LeaderboardID)
    return ShowResults();
  // StartShowingPrize switches this off for a car, and only ShowResults would bring it in again by
  // a move.
  CongratulationsText->Owner()->SetActive(true);
  RevealPrize();
}

void SeasonPrizeScreen::ShowResults() {
  const int band =
      SeasonServerDatabase::PlacesIn(SeasonServerDatabase::GetUnlockRequirementForPrize(*mPrize));
  const std::string places = NumberFormat::Thousands(band);
  // A band of 1,000 is worded as a top place with its number; from 100,000,000 up the number would
  // say nothing, and the player is called a runner-up.
  const bool isRunnerUp = band >= kRunnersUp;
  YouFinishedText->Text = LocalisationManager::Format(
      isRunnerUp ? "TEXT_SEASONPRIZE_YOU_WERE" : "TEXT_SEASONPRIZE_FINISHED_IN", places);
  FinishingPositionText->Text =
      LocalisationManager::Format(isRunnerUp ? "TEXT_RUNNER_UP" : "TEXT_SEASONPRIZE_TOP_X", places);
  // OnContinue fades this text out, and here only its group is moved, with no fade to bring it
  // back. The other two texts have one in FromTheSide.
  FinishingPositionText->Tint.A = 1;
  SeasonResultsGroup->SetActive(true);
  // The group is on but its parts are off, until the OnBegin of each move switches its own part
  // on.
  for (SceneObject* part : SeasonResultsGroup->Children()) part->SetActive(false);

  StartRoutine(Tween::Play({
      {.Length = 0.4f,
       .Ease = Easing::SineOut,
       .Apply = Tween::ComeFrom(BackgroundCard, {0, 3, 0}),
       .OnBegin = Tween::Plays(AudioEvent::Multiplayer_PrizeCardSlam)},
      {.Delay = 0.3f,
       .Length = 0.2f,
       .Apply = Tween::Together(
           {Tween::Scale(CongratulationsText->Owner(), 3, 1), Tween::Fade(CongratulationsText, 0, 1)}),
       .OnBegin = SlidesIn(CongratulationsText->Owner()),
       .OnEnd = [this] { mShake.Start(CameraShakeCurve); }},
      {.Delay = 0.5f,
       .Length = 0.5f,
       .Apply =
           [this](float share) {
             BackgroundStarburst->Owner()->SetLocalEuler({0, 0, 10 * share});
             // Half a sine wave: the alpha rises from 0 to 0.75 at the middle and falls again. The
             // end is set outright, as the sine of pi in float comes out slightly below 0.
             BackgroundStarburst->Tint.A =
                 share < 1 ? 0.75f * std::sin(std::numbers::pi_v<float> * share) : 0;
           }},
      FromTheSide(YouFinishedText, 1.3f, kLeft),
      {.Delay = 1.6f,
       .Length = 0.15f,
       .Apply = Tween::Together(
           {Tween::Scale(FinishingPositionGroup, 5, 1), Tween::ComeFrom(FinishingPositionGroup, {-4, 3, 0})}),
       .OnBegin = SlidesIn(FinishingPositionGroup)},
      FromTheSide(SeasonText, 1.9f, -kLeft),
      PopIn(ContinueButton, 2.1f),
  }));
}

void SeasonPrizeScreen::OnContinue() {
  HideButtons();
  // Taken before the slide, which ends 3 units further left. The group is put back there for the
  // next results, and only after it has been switched off, so that the jump isn't seen.
  const Vector3 place = SeasonResultsGroup->LocalPosition();
  StartRoutine(Tween::Play(
      {.Length = 0.5f,
       .Ease = Easing::CubicOut,
       .Apply = Tween::Together({Tween::Slide(SeasonResultsGroup, place, place + kLeft),
                                 Tween::Fade(YouFinishedText, 1, 0), Tween::Fade(FinishingPositionText, 1, 0),
                                 Tween::Fade(SeasonText, 1, 0)}),
       .OnBegin = Tween::Plays(AudioEvent::Multiplayer_ResultsWinLosePane),
       .OnEnd = [this, place] {
         SeasonResultsGroup->SetActive(false);
         SeasonResultsGroup->SetLocalPosition(place);
         RevealPrize();
       }}));
}

// Writes the two lines, and answers what shows the prize.
Ref<SceneObject> SeasonPrizeScreen::NamePrize() {
  const SeasonPrizeMetadata& prize = Prize();
  YouHaveWonText->Text = LocalisationManager::Translate(
      prize.Type == Type::Car ? "TEXT_SEASONPRIZE_WON_CAR" : "TEXT_SEASONPRIZE_WON_CURRENCY");
  PrizeNameText->Tint = prize.Type == Type::Cash ? SilverFontColour : GoldFontColour;
  switch (prize.Type) {
    case Type::Car:
      PrizeNameText->Text = CarDatabase::Instance().GetCarNiceName(prize.Data);
      return SeasonPrizeCarSnapshot->Owner();
    case Type::Gold:
      PrizeNameText->Text = CurrencyUtils::Vexa_GoldSymbol + prize.Data;
      return PrizeGold;
    case Type::Cash: {
      int cash;
      // The int is read only when the parse has succeeded, so it needs no starting value; data
      // that isn't a number is shown as 0.
      PrizeNameText->Text =
          CurrencyUtils::Vexa_CashSymbol + NumberFormat::Thousands(prize.GetPrizeDataAsInt(cash) ? cash : 0);
      return PrizeCash;
    }
    // Any type not named above is shown as a plate, and its data isn't used.
    default:
      PrizeNameText->Text = LocalisationManager::Translate("TEXT_SEASONPRIZE_PLATE");
      return PrizePlate;
  }
}

void SeasonPrizeScreen::RevealPrize() {
  const Ref<SceneObject> shown = NamePrize(), caption = YouHaveWonText->Owner(),
                         name = PrizeNameText->Owner();
  // The picture is switched on before its move starts, while the two lines of text wait for
  // theirs.
  shown->SetActive(true);
  StartRoutine(Tween::Play({
      {.Length = 0.5f,
       .Ease = Easing::ExpoOut,
       .Apply = Tween::ComeFrom(shown, kLeft),
       .OnBegin = Tween::Plays(Prize().Type == Type::Car ? AudioEvent::Frontend_CarArrived
                                                         : AudioEvent::Multiplayer_CashGleam)},
      {.Delay = 0.75f,
       .Length = 0.25f,
       .Ease = Tween::BackOut,
       .Apply = Tween::Together({Tween::ComeFrom(caption, kLeft), Tween::ComeFrom(name, -kLeft)}),
       .OnBegin =
           [=] {
             // The name shares the caption's move and has no OnBegin of its own, so it is switched
             // on here. SlidesIn answers a function, which is called at once; using it for the
             // caption alone plays the slide sound once for both.
             name->SetActive(true);
             SlidesIn(caption)();
           },
       .OnEnd =
           [this] {
             AudioManager::PlaySound(AudioEvent::Multiplayer_RaceWin);
             Confetti->Play();
           }},
      PopIn(CollectButton, 2.5f),
  }));
}

void SeasonPrizeScreen::OnClaimPrize() {
  Confetti->Stop();
  if (mPrize) {
    // Awarding and logging both read mPrize, so they have to come before GetNextPrizeToAward
    // replaces it.
    SeasonPrizeSystemManager::Instance().AtomicAwardPrize(*mPrize);
    LogPrize(*mPrize);
  }
  GetNextPrizeToAward();
  // The same screen starts over with the next prize; the workshop is reached only when none is
  // left.
  if (mPrize) return StartShowingPrize();
  VexaScreenManager::Instance()->PopToWorkshop();
}
