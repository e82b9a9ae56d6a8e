/*
 * Draws one race's bar and the highlight that lies over the current one. Init sets what stays the
 * same for the bar, such as pictures, places and prizes, and must come before InitStyle, which
 * uses the race's colour. InitStyle puts the bar into its state at once, while the SetupAs methods
 * take a share from 0 to 1, so that a tween can lead from one state to another.
 */
#include "screens/online/league/league_race.h"

#include "core/scene/scene_object_helper.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/online/league/league_frame.h"
#include "screens/online/league/league_screen_cards.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/timelines/tween.h"
#include "widgets/league_look.h"

COMPONENT(LeagueRace)
COMPONENT(LeagueRaceHighlight)

using Colours::White;
using SceneObjectHelper::SetLocalX;

static constexpr Colour kPassed{0.55f, 0.58f, 0.62f}, kLost{1, 0.55f, 0.48f};

void LeagueRace::Init(const LeagueFrameRect& frame, int league, int raceIndex, int rp, int cash) {
  const LeagueLook& look = LeagueLook::Of(league);
  mRaceColour = Lerp(look.Main, look.Light, 0.5f);
  Background->Picture = Texture::Load(Format("League/Bar{0}", look.Metal));
  Background->SetWidth(frame.Width);
  SetLocalX(Star->Owner(), frame.Across(-1) + 0.2f);
  SetLocalX(RP->Owner(), frame.Across(-0.38f));
  SetLocalX(Cash->Owner(), frame.Across(-0.04f));
  SetLocalX(Cards->Owner(), frame.Across(0.44f));
  Cards->SetLeague(league);
  RaceInfo->Text =
      ToUpper(LocalisationManager::Format("TEXT_MULTIPLAYER_RPSCREEN_RACEBUTTON", raceIndex + 1));
  // Measured after RP has been placed. The room is cut by the ratio by which Grow enlarges the
  // icons, as the text is fitted just this once and not again when the bar grows.
  const float room = RP->Owner()->Position().x - RaceInfo->Owner()->Position().x - 0.24f;
  LocalisationManager::AdjustText(*RaceInfo, room * Height / CurrentRaceBarHeight);
  RPAmount->Text = NumberFormat::Thousands(rp);
  CashAmount->Text = NumberFormat::Thousands(cash);
}

// Sets the amounts, the tints and the height afresh, so it also works on a bar that was used
// before.
void LeagueRace::InitStyle(int raceIndex, int currentRaceIndex) {
  const bool isPassed = raceIndex < currentRaceIndex;
  for (Sprite* amount : {RP, Cash}) amount->Owner()->SetActive(!isPassed);
  TintAmounts(White, White);
  // Has to come before the part for passed races, which overrides its text colour and its star.
  SetupAsCurrentRace(raceIndex == currentRaceIndex ? 1 : 0);
  if (!isPassed) return;
  RaceInfo->Tint = kPassed;
  Star->Picture = Texture::Load("Leagues/RaceWon");
}

void LeagueRace::SetupAsCurrentRace(float share) {
  Grow(share);
  RaceInfo->Tint = Lerp(mRaceColour, White, share);
  // A picture can't be blended like a colour, so it changes halfway.
  Star->Picture = Texture::Load(share < 0.5f ? "Leagues/RaceToCome" : "Leagues/RaceNext");
}

void LeagueRace::SetupAsLastRace(float share) {
  // The reverse of SetupAsCurrentRace: the bar shrinks as the share goes to 1. The amounts stay
  // visible, unlike those of a passed race in InitStyle.
  Grow(1 - share);
  RaceInfo->Tint = Lerp(White, mRaceColour, share);
  TintAmounts(RaceInfo->Tint, White);
  Star->Picture = Texture::Load("Leagues/RaceWon");
}

// The height is left alone, so a lost race keeps the tall bar of the current one.
void LeagueRace::SetupAsLostRace(float share) {
  RaceInfo->Tint = Lerp(White, kLost, share);
  TintAmounts(RaceInfo->Tint, RaceInfo->Tint);
  Star->Picture = Texture::Load("Leagues/RaceLost");
}

void LeagueRace::Grow(float share) {
  const float height = Lerp(Height, CurrentRaceBarHeight, share);
  Background->SetHeight(height);
  // The bar hangs from its top edge, so its middle moves down as it grows, and Info has to follow.
  SceneObjectHelper::SetLocalY(Info, -height / 2);
  for (Sprite* icon : {Star, RP, Cash}) icon->Owner()->SetLocalScale({height / Height, height / Height, 1});
}

void LeagueRace::TintAmounts(Colour texts, Colour icons) {
  RPAmount->Tint = CashAmount->Tint = texts;
  RP->Tint = Cash->Tint = icons;
}

// ---- The highlight

void LeagueRaceHighlight::SetWidth(float width) {
  // A tenth higher than the bar, whereas the flash is exactly as high.
  Get<Sprite>()->SetSize(width, 1.1f * LeagueRace::CurrentRaceBarHeight);
  Flash->SetSize(width, LeagueRace::CurrentRaceBarHeight);
  Sparks->ShapeSize.x = width;
}

// The sparks start with the call itself, not with the returned routine, and nothing here stops
// them; that is left to StopParticles.
Routine LeagueRaceHighlight::Pulse(bool emitParticles) {
  if (emitParticles) Sparks->Play();
  // The flash rises to an alpha of 0.6 halfway and fades out again.
  return Tween::Play(
      {.Length = 1.0f / 3, .Apply = [this](float share) { Flash->Tint.A = 0.6f * std::sin(kPi * share); }});
}

void LeagueRaceHighlight::StopParticles() {
  Sparks->Stop();
}
