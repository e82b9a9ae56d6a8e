/*
 * Reveals the outcome of an online race: the league, the number of the race, and a win or a loss.
 * Setup fills everything in and keeps the moves, WarmupAnimatedItems hides the parts that move,
 * and Anim_Bonus starts moves and effects side by side on the same clock. CooldownAnimatedItems
 * cuts both short and puts each move at its end. Setup has to come before either of these, as they
 * use the moves it made.
 */
#include "screens/results/blocks/race_rewards_bonus_block_race_world.h"

#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/streak_manager.h"
#include "screens/online/league/streak_bar_element.h"
#include "screens/results/race_summary.h"
#include "texts/localisation_manager.h"
#include "widgets/league_look.h"

COMPONENT(RaceRewards_ResultSide)
COMPONENT(RaceRewards_BonusBlockRaceWorld)

namespace {

using Block = RaceRewards_BonusBlockRaceWorld;

constexpr float kRoomForText = 1.65f;

void Write(TextSprite& text, const char* textID) {
  text.Text = ToUpper(LocalisationManager::Translate(textID));
  LocalisationManager::AdjustText(text, kRoomForText);
}

// Parts are inactive after the warmup, and each is switched on only when its own move begins.
std::function<void()> Shows(Ref<Component> part) {
  return [part] { part->Owner()->SetActive(true); };
}

TimedMove TextIn(TextSprite* text, float delay) {
  return {.Delay = delay,
          .Length = 0.2f,
          .Ease = Tween::BackOut,
          .Apply = Tween::ComeFrom(text->Owner(), {3, 0, 0}),
          .OnBegin = Shows(text)};
}

// The present alpha is taken as the end of the fade, so this has to be called while the sprite
// still has its full tint.
TimedMove FadeIn(Sprite* sprite, float delay, float length) {
  return {.Delay = delay,
          .Length = length,
          .Apply = Tween::Fade(sprite, 0, sprite->Tint.A),
          .OnBegin = Shows(sprite)};
}

}  // namespace

void Block::Setup(const RaceSummary& race) {
  constexpr const char* kTitles[] = {"TEXT_BRONZE_LEAGUE_RACE", "TEXT_SILVER_LEAGUE_RACE",
                                     "TEXT_GOLD_LEAGUE_RACE"};
  // Anything but 1 or 2 counts as league 0, which keeps the index within the three titles.
  const int current = StreakManager::CurrentLeague(), league = current == 1 || current == 2 ? current : 0;
  const int wins = StreakManager::CurrentStreak();  // before this race
  mHasWon = race.You.IsWinner;
  Win->Owner()->SetActive(mHasWon);
  Lose->Owner()->SetActive(!mHasWon);
  Badge->Picture = Texture::Load(LeagueLook::Of(league).Badge);
  Write(*Top, kTitles[league]);
  Top->Tint = LeagueLook::Of(league).Light;
  Middle->Text = Format("{0}/{1}", wins + 1, StreakManager::RacesPerLeague);
  Write(*Bottom, mHasWon ? "TEXT_YOU_WON" : "TEXT_YOU_LOST");
  Bottom->Tint = Side().TextColour;
  // After 2 earlier wins, another win lights the first three lights and a loss leaves two; the
  // count drops by one with each light.
  int lit = wins + mHasWon;
  for (StreakBarElement* light : Lights->GetAllBelow<StreakBarElement>(true)) light->SetLightOn(lit-- > 0);
  // The moves are made for one side only, so mHasWon has to be set by now.
  mMoves = Moves();
}

// ---- The reveal

std::vector<TimedMove> Block::Moves() const {
  // The logos shrink from 6 to 1 while they fade in, and land at 1.4, just when the camera shake
  // in Effects starts.
  return {TextIn(Top, 0.75f),
          TextIn(Middle, 0.85f),
          FadeIn(Side().Background, 1, 0.3f),
          FadeIn(Side().Logos, 1.2f, 0.2f),
          {.Delay = 1.2f, .Length = 0.2f, .Apply = Tween::Scale(Side().Logos->Owner(), 6, 1)},
          TextIn(Bottom, 1.42f)};
}

std::vector<TimedMove> Block::Effects() {
  const auto slide = Tween::Plays(AudioEvent::Multiplayer_CardSlide);
  return {{.Delay = 0.75f, .OnBegin = slide},
          {.Delay = 0.85f, .OnBegin = slide},
          {.Delay = 1.1f, .OnBegin = [this] { Slam(); }},
          {.Delay = 1.2f, .OnBegin = [this] { Side().IconParticles->Play(); }},
          {.Delay = 1.4f, .OnBegin = [this] { mShake.Start(CameraShakeCurve, 2, 0.75f); }},
          {.Delay = 1.42f, .OnBegin = [this] { Side().TextParticles->Play(); }}};
}

// The parts of both sides are switched alike; Setup has already activated only the side that
// counts.
void Block::ShowRevealedParts(bool show) {
  for (UiPiece* part : std::initializer_list<UiPiece*>{Top, Middle, Bottom, Win->Logos, Win->Background,
                                                       Lose->Logos, Lose->Background})
    part->Owner()->SetActive(show);
}

void Block::WarmupAnimatedItems() {
  AnimationUtils::PlayFirstFrame(OurAnimation);
  ShowRevealedParts(false);
}

void Block::Anim_Bonus_Container() {
  AnimationUtils::PlayAnim(OurAnimation, "Rewards_Bonus_In");
}

void Block::Anim_Bonus(int line) {
  // The first line runs the whole reveal, so later ones mustn't start it again.
  if (line != 1) return;
  AudioManager::PlaySound(AudioEvent::Multiplayer_ResultsBonusBlock);
  StartRoutine(Tween::Play(mMoves));
  StartRoutine(Tween::Play(Effects()));
}

void Block::CooldownAnimatedItems() {
  // The routines stop first, or a move still running could pull its part away from the end set
  // below.
  StopAllRoutines();
  mShake.End();
  // A part whose move hadn't begun is still switched off, and Apply alone wouldn't show it.
  ShowRevealedParts(true);
  for (const TimedMove& move : mMoves) move.Apply(1);
  AnimationUtils::PlayLastFrame(OurAnimation);
  // A burst that the reveal has already set off isn't started anew.
  for (ParticleSystem* burst : {Side().IconParticles, Side().TextParticles})
    if (!burst->IsPlaying()) burst->Play();
  Slam();
}

void Block::Slam() {
  // Both the reveal and the cooldown come here; whichever is first plays the sound, and the other
  // finds the flag set.
  if (std::exchange(mHasSlammed, true)) return;
  AudioManager::PlaySound(mHasWon ? AudioEvent::Multiplayer_ResultsWonSlam
                                  : AudioEvent::Multiplayer_ResultsLostSlam);
}
