/*
 * Drives one league's panel in the ladder: it folds and unfolds the panel, hangs the race bars
 * below it, moves the lower leagues out of the way and scrolls the ladder to it. Init must come
 * first, because the heights derive from mFrame. StartLeague or ShowUnfolded then creates the bars
 * and takes the highlight, which the moves for climbing and losing rely on. RemoveBarsForBank puts
 * the bars away, and EndLeague folds the panel. mCurrentRace decides which bar is the tall one,
 * and so enters into nearly all the positions.
 */
#include "screens/online/league/league_header.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "online/streak_manager.h"
#include "screens/online/league/league_race.h"
#include "screens/online/league/league_screen_cards.h"
#include "screens/online/league/league_screen_scroll_tracker.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/timelines/tween.h"
#include "widgets/league_look.h"

COMPONENT(LeagueHeader)

using SceneObjectHelper::SetLocalX;
using SceneObjectHelper::SetLocalY;

static constexpr int kRaces = StreakManager::RacesPerLeague, kFirstWithCards = 3;
static constexpr float kExtraHeight = LeagueRace::CurrentRaceBarHeight - LeagueRace::Height;
// One bar is always the current one, so the stack has the extra height just once.
static constexpr float kBarsHeight = kRaces * LeagueRace::Height + kExtraHeight;
static constexpr float kBehindPanel = -0.05f;  // where bars are out of sight

void LeagueHeader::Init(const LeagueFrameRect& frame, LeagueScreenScrollTracker* tracker,
                        std::vector<Ref<LeagueHeader>> lower) {
  mFrame = frame;
  mTracker = tracker;
  mLower = std::move(lower);
  // A panel's local y is its top edge. In a frame from -1.28 to 0.92 a panel is 0.733 high, so
  // league 0 has its top at -0.547 and league 2 at 0.92, the top of the frame.
  SetLocalY(Owner(), frame.Bottom + Height() * static_cast<float>(League() + 1));

  const LeagueLook& look = LeagueLook::Of(League());
  Background->Picture = Texture::Load(Format("League/Panel{0}", look.Metal));
  Badge->Picture = Texture::Load(look.Badge);
  Cards->SetLeague(League());
  for (Sprite* piece : {Background, BackgroundShadow, BackgroundHighlight}) piece->SetWidth(frame.Width);
  SetLocalX(Badge->Owner(), frame.Across(-1) + 0.44f);
  SetLocalX(Title->Owner(), frame.Across(-1) + 0.88f);
  SetLocalX(Star->Owner(), frame.Across(-1) + 0.97f);
  SetLocalX(RP->Owner(), frame.Across(0));
  SetLocalX(Cash->Owner(), frame.Across(0.31f));
  SetLocalX(Cards->Owner(), frame.Across(1) - frame.Width * 0.1f);
  Title->Text = ToUpper(LocalisationManager::Translate(look.NameId));
  // This has to follow the placing of RP above, as the room for RaceInfo is measured up to it.
  ShowTotals();
  SetBackgroundSize(1);
}

void LeagueHeader::ShowTotals() {
  // Races are counted on through the leagues from 0, and shown from 1. The prizes are those
  // accumulated up to the league's last race.
  const int first = League() * kRaces, last = first + kRaces - 1;
  RaceInfo->Text = ToUpper(LocalisationManager::Format("TEXT_LEAGUE_RACE_INFO", first + 1, last + 1));
  SetRP(StreakManager::AccumulatedRPPrizeForStreakPosition(last));
  SetCash(StreakManager::AccumulatedCashPrizeForStreakPosition(last));
  LocalisationManager::AdjustText(*RaceInfo,
                                  RP->Owner()->Position().x - RaceInfo->Owner()->Position().x - 0.16f);
}

void LeagueHeader::SetRP(int rp) {
  RPAmount->Text = NumberFormat::Thousands(rp);
}
void LeagueHeader::SetCash(int cash) {
  CashAmount->Text = NumberFormat::Thousands(cash);
}

void LeagueHeader::ShowCards(float delay, bool immediate) {
  Cards->Display(3, delay, 1, immediate);
}

// ---- Its moves

Routine LeagueHeader::StartLeague(LeagueRaceHighlight* highlight) {
  mHighlight = highlight;
  CreateRaceBars(0);
  UpdateRaceBarPositions(0);
  DisplayRaceCards(kFirstWithCards, 1);
  AudioManager::PlaySound(AudioEvent::Multiplayer_LeagueSwoosh);
  // The height in the ladder that is now at the frame's top. It is the reverse of ScrollTo, so the
  // scrolling starts from where the ladder stands and doesn't jump.
  const float seenTop = mFrame.Top() - mTracker->Owner()->LocalPosition().y;
  // A panel that was dimmed by LookPassed or EndLeague brightens up again; one that is already
  // bright stays so.
  const float darkness = Background->Tint.R < 1 ? 1 : 0;
  const auto unfold = [this](float share) {
    // The bars have to move first, because BottomOfBars reads the position of the lowest one.
    UpdateRaceBarPositions(Easing::BackOut(share, 2.3f));
    // The panel shrinks in the first half only: at share 0.5 it has reached HeaderSmallSizeScale.
    SetBackgroundSize(1 - Easing::CubicOut(Clamp01(2 * share)) * (1 - HeaderSmallSizeScale));
    // While the bars are still mostly behind the panel, their bottom can be higher than that of
    // the folded panel. The lower of the two is taken, so that the next league doesn't slide up
    // over this one.
    PlaceLowerLeagues(std::min(BottomOfBars(), Top() - Height()));
  };
  co_await Tween::Play({
      {.Length = 0.25f, .Apply = [=, this](float share) { ScrollTo(Lerp(seenTop, Top(), share)); }},
      {.Length = 0.5f, .Apply = [this](float share) { UpdateBackgroundHighlight(share); }},
      {.Length = 0.5f,
       .Apply = [=, this](float share) { UpdateBackgroundBrightness(darkness * (1 - share)); }},
      {.Delay = 0.25f, .Length = 0.4f, .Apply = [this](float share) { UpdateBackgroundFade(share); }},
      {.Delay = 0.5f, .Length = 1, .Apply = unfold},
  });
  // Not waited for, so StartLeague ends as this pulse begins.
  StartRoutine(mHighlight->Pulse(false));
}

// Sets up at once what StartLeague reaches by its tweens, but with any race as the current one. An
// index out of range is clamped to the first or the last race.
void LeagueHeader::ShowUnfolded(int raceIndex, LeagueRaceHighlight* highlight) {
  mHighlight = highlight;
  CreateRaceBars(std::clamp(raceIndex, 0, kRaces - 1));
  UpdateRaceBarPositions(1);
  SetBackgroundSize(HeaderSmallSizeScale);
  UpdateBackgroundFade(1);
  // Cards of races that were already won are left out.
  DisplayRaceCards(std::max(mCurrentRace, kFirstWithCards), 0);
  PlaceLowerLeagues(BottomOfBars());
  ScrollTo(Top());
  // Jumps to the target that ScrollTo has just set, so it must come after it.
  mTracker->SetToTarget();
  AudioManager::PlaySound(AudioEvent::Multiplayer_LeagueSwoosh);
}

// Needs a highlight, so it can't be called after LoseRace or RemoveBarsForBank, which let go of
// it.
Routine LeagueHeader::PulseHighlight() {
  return mHighlight->Pulse(true);
}

Routine LeagueHeader::ClimbToNextRace() {
  co_await PulseHighlight();
  if (mCurrentRace == kRaces - 1) co_return;
  const float highlight = mHighlight->Owner()->LocalPosition().y,
              bar = Bar(mCurrentRace).Owner()->LocalPosition().y;
  co_await Tween::AtRate(1.5f, Easing::ElasticOut, [=, this](float share) {
    // The shrinking bar gives up kExtraHeight at its top and keeps its bottom, while the next one
    // keeps its top and grows down into that gap. The highlight's middle therefore rises by
    // exactly one plain bar.
    SetLocalY(mHighlight->Owner(), highlight + share * LeagueRace::Height);
    // The elastic easing overshoots 1. Clamping keeps this bar from sinking below its final place.
    SetLocalY(Bar(mCurrentRace).Owner(), bar - Clamp01(share) * kExtraHeight);
    Bar(mCurrentRace).SetupAsLastRace(share);
    Bar(mCurrentRace + 1).SetupAsCurrentRace(share);
  });
  // Only now, because the tween above uses the old index in each of its steps.
  ++mCurrentRace;
}

Routine LeagueHeader::LoseRace() {
  constexpr float kReddening = 1.0f / 3;
  const Ref<SceneObject> highlight = mHighlight->Owner();
  const Vector3 place = highlight->LocalPosition();
  // Runs alongside the reddening; both take a third of a second.
  StartRoutine(PulseHighlight());
  co_await Tween::Play({
      {.Length = kReddening,
       .Ease = Easing::ExpoInOut,
       .Apply = [this](float share) { Bar(mCurrentRace).SetupAsLostRace(share); }},
      {.Delay = kReddening,
       .Length = 4.0f / 3,
       .Ease = Easing::ExpoIn,
       .Apply = Tween::Slide(highlight, place, place - Vector3(0, mFrame.Height, 0))},
  });
  highlight->SetActive(false);
  // Without this, UpdateRaceBarPositions would switch the highlight on again when the bars are put
  // away.
  mHighlight = nullptr;
}

Routine LeagueHeader::RemoveBarsForBank() {
  for (LeagueRace* bar : mBars) bar->Cards->Hide();
  if (mHighlight) mHighlight->StopParticles();
  // Runs the unfolding backwards, from 1 to 0. The highlight travels along if the race wasn't
  // lost.
  co_await Tween::Play({.Length = 0.5f, .Ease = Easing::SineInOut, .Apply = [this](float share) {
                          UpdateRaceBarPositions(1 - share);
                        }});
  for (LeagueRace* bar : mBars) bar->Owner()->SetActive(false);
  if (mHighlight) mHighlight->Owner()->SetActive(false);
  mHighlight = nullptr;
}

// An ordinary function, so the cards are shown and the totals hidden as soon as it is called,
// before the returned routine runs.
Routine LeagueHeader::EndLeague() {
  ShowCards(0, true);
  UpdateBackgroundFade(1);
  return Tween::Play({.Delay = 0.25f, .Length = 0.5f, .Apply = [this](float share) {
                        const float folded = Easing::CubicInOut(share);
                        SetBackgroundSize(Lerp(HeaderSmallSizeScale, 1.0f, folded));
                        // Ends at a fade of 0.5, as in LookPassed: the totals are half
                        // transparent, and the cards, which fade from 0.5 on, are fully visible.
                        UpdateBackgroundFade(1 - folded / 2);
                        UpdateBackgroundBrightness(folded);
                        PlaceLowerLeagues(Top() - Height() - kBarsHeight * Easing::SineInOut(1 - share));
                      }});
}

// The bar must exist already. The result is in the coordinates of the panel's parent, at half the
// bar's height, since a bar's local y is its top.
Vector3 LeagueHeader::GetButtonPos(int raceIndex) const {
  const float height = raceIndex == mCurrentRace ? LeagueRace::CurrentRaceBarHeight : LeagueRace::Height;
  return Owner()->LocalPosition() + Bar(raceIndex).Owner()->LocalPosition() +
         Vector3(mFrame.Across(1) - 0.53f, -height / 2, -0.05f);
}

// Halfway between the bottom of the small panel and that of the frame, once the panel's top is at
// the frame's top. With a frame 2.2 high and a scale of 0.6 that is (2.2 + 0.44) / 2 = 1.32 below
// Top().
float LeagueHeader::MiddleOfBars() const {
  return Top() - (mFrame.Height + HeaderSmallSizeScale * Height()) / 2;
}

// ---- Its look

void LeagueHeader::SetBackgroundSize(float share) {
  const float height = Height() * share;
  Background->SetHeight(height);
  BackgroundHighlight->SetHeight(height);
  SetLocalY(BackgroundShadow->Owner(), -height);
  SetLocalY(Badge->Owner(), -height / 2);
  Badge->Owner()->SetLocalScale({share, share, 1});
}

void LeagueHeader::UpdateBackgroundHighlight(float share) {
  // Rises to 0.7 halfway and falls back to 0. Rounding can leave the sine just under 0 at the end,
  // hence the max.
  BackgroundHighlight->Tint.A = 0.7f * std::max(std::sin(kPi * share), 0.0f);
}

void LeagueHeader::UpdateBackgroundFade(float share) {
  for (UiPiece* piece : std::initializer_list<UiPiece*>{Star, RaceInfo, RP, RPAmount, Cash, CashAmount})
    piece->Tint.A = 1 - Easing::CubicInOut(share);
  Cards->SetAlpha(1 - Easing::CubicInOut(Clamp01(2 * share - 1)));
}

void LeagueHeader::UpdateBackgroundBrightness(float share) {
  const float light = 1 - 0.5f * Easing::CubicInOut(share);
  Title->Tint = Background->Tint = Badge->Tint = {light, light, light};
}

void LeagueHeader::LookPassed() {
  SetBackgroundSize(1);
  UpdateBackgroundFade(0.5f);
  UpdateBackgroundBrightness(1);
}

// ---- What hangs below it

void LeagueHeader::CreateRaceBars(int currentRace) {
  mCurrentRace = currentRace;
  // Starts at the number of bars there are, so a second call builds no more of them and merely
  // restyles them below.
  for (int race = static_cast<int>(mBars.size()); race < kRaces; ++race) {
    const int position = League() * kRaces + race;
    const Ref bar = mBars.emplace_back(BuildTemplate(RaceBar, Owner())->Get<LeagueRace>());
    bar->Owner()->SetLocalPosition(0, 0, 0.1f);
    bar->Init(mFrame, League(), race, StreakManager::AccumulatedRPPrizeForStreakPosition(position),
              StreakManager::AccumulatedCashPrizeForStreakPosition(position));
  }
  for (int race = 0; race < kRaces; ++race) Bar(race).InitStyle(race, currentRace);
  for (LeagueHeader* lower : mLower) lower->LookPassed();
  // Far enough to bring this panel to the frame's top, and then one panel's height more for each
  // lower league. With one league below, and this one a panel's height under the frame's top, that
  // makes two.
  mTracker->Max = mFrame.Top() - Top() + Height() * static_cast<float>(mLower.size());
}

void LeagueHeader::UpdateRaceBarPositions(float unfolded) {
  const float strip = Height() * HeaderSmallSizeScale;
  // Starts at the bottom edge of the whole stack and climbs bar by bar, since race 0 is the
  // lowest.
  float top = -strip - unfolded * kBarsHeight;
  for (int race = 0; race < kRaces; ++race) {
    top += race == mCurrentRace ? LeagueRace::CurrentRaceBarHeight : LeagueRace::Height;
    // When folded, the upper bars would stick out above the panel; the limit keeps them behind it.
    SetLocalY(Bar(race).Owner(), std::min(top, kBehindPanel));
  }
  if (!mHighlight) return;
  // The panel's own position is added because the highlight isn't its child, but is placed in the
  // coordinates of the panel's parent.
  mHighlight->Owner()->SetLocalPosition(Owner()->LocalPosition() +
                                        Bar(mCurrentRace).Owner()->LocalPosition() -
                                        Vector3(0, LeagueRace::CurrentRaceBarHeight / 2, 0.005f));
  mHighlight->Owner()->SetActive(true);
}

// The race with index 3 passes 1 to Display, the next one 2, and each starts 0.2 after the one
// before. A firstRace below kFirstWithCards would pass 0 or less.
void LeagueHeader::DisplayRaceCards(int firstRace, float delay) {
  for (int race = firstRace; race < kRaces; ++race)
    Bar(race).Cards->Display(race - kFirstWithCards + 1, delay + 0.2f * static_cast<float>(race - firstRace),
                             0.45f);
}

float LeagueHeader::BottomOfBars() const {
  return Top() + Bar(0).Owner()->LocalPosition().y -
         (mCurrentRace == 0 ? LeagueRace::CurrentRaceBarHeight : LeagueRace::Height);
}

void LeagueHeader::PlaceLowerLeagues(float top) {
  // Each league takes the current top and leaves one a panel's height lower for the next, so
  // mLower has to be sorted from the top down.
  for (LeagueHeader* lower : mLower) SetLocalY(lower->Owner(), std::exchange(top, top - Height()));
}

void LeagueHeader::ScrollTo(float top) {
  // How far the ladder must rise to bring `top` to the frame's top: from -0.547 to 0.92 it is
  // 1.467. It never goes below 0, the ladder's resting place.
  mTracker->Target = std::max(mFrame.Top() - top, 0.0f);
}
