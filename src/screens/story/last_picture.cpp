/*
 * Shows the bosses side by side for a last group picture, then fades it all out. OnCreate builds
 * the portraits unseen and Place fits them to the window, again after each resize. Take is the
 * sequence: the bosses come in one by one, the words appear, the smiles flash, and headline and
 * confetti follow. Its two waits can be cut short through mGoesOn.
 */
#include "screens/story/last_picture.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/boost_nitrous.h"
#include "core/scene/ui_helpers.h"
#include "engine/app/screen.h"
#include "engine/draw/particles.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crew_progression_screen.h"
#include "texts/localisation_manager.h"
#include "ui/input/gesture_event_system.h"
#include "ui/timelines/tween.h"

COMPONENT(LastPicture)

constexpr int kBosses = CrewProgressionScreen::FinalCrew + 1;

static bool HasBeatenAll() {
  return BoostNitrous::HasWonChallenge(eCarTier::TIER_5);
}

void LastPicture::OnCreate() {
  constexpr float kBetweenTwo = 1.26f;
  for (int boss = 0; boss < kBosses; ++boss) {
    const Ref portrait = BuildTemplate("CharacterCards/Crew/Leader", Group)->Get<CrewLeaderGraphic>();
    const bool isPrisoner = boss == CrewProgressionScreen::FinalCrew;
    portrait->LoadPortrait(isPrisoner ? CrewProgressionScreen::GetStoryGraphicTexture("BaledinJumpsuit")
                                      : Texture::Load(Format("CharacterCards/crew_class_{0}_card", boss + 1)),
                           nullptr);
    portrait->SetName(CrewChatter::GetLeaderName(boss + 1));
    portrait->SetAlpha(0);
    // Places count from the middle one: with five bosses they run from -2 to 2, so the outermost
    // stand at -2.52 and 2.52 and a little apart in depth.
    const auto fromMiddle = static_cast<float>(boss - kBosses / 2);
    portrait->Owner()->SetLocalPosition(fromMiddle * kBetweenTwo, 0, std::abs(fromMiddle) * 0.01f);
    mBosses.push_back(portrait);
  }
  Words->Text = LocalisationManager::Translate("TEXT_STORY_SMILE");
  Headline->Text = ToUpper(LocalisationManager::Translate(HasBeatenAll() ? "TEXT_STORY_LAST_HEADLINE"
                                                                         : "TEXT_STORY_OPEN_HEADLINE"));
  GestureEventSystem::Instance()->Tap.Add(this, &LastPicture::OnTap);
  Screen::Resized.Add(this, &LastPicture::Place);
  Place();
}

// They stand from edge to edge, on the lower border of the place behind them. The way back keeps its corner.
void LastPicture::Place() {
  constexpr float kWidth = 6.5f, kLargest = 1.2f, kDepthOfPlates = 1, kBorder = -1.165f;
  const float scale = std::min(ScreenSizeInUnits().x / kWidth, kLargest);
  Group->SetLocalScale(scale);
  Group->SetLocalPosition(0, kDepthOfPlates * scale + kBorder, -0.5f);

  constexpr float kLargestLetters = 0.37f, kCorner = 0.85f;
  // Starts from the largest letters at each resize, so a size fitted to a narrower window doesn't
  // stay.
  Headline->CharacterSize = kLargestLetters;
  LocalisationManager::AdjustText(*Headline, ScreenSizeInUnits().x - 2 * kCorner);
}

// The delay grows with the moves already listed: 0.5, 0.9, 1.3 seconds. At half a second each, one
// boss is still appearing when the next begins.
std::vector<TimedMove> LastPicture::ComeIn() const {
  std::vector<TimedMove> moves;
  for (const Ref<CrewLeaderGraphic>& boss : mBosses)
    moves.push_back({.Delay = 0.5f + 0.4f * static_cast<float>(moves.size()),
                     .Length = 0.5f,
                     .Apply = [boss](float alpha) { boss->SetAlpha(alpha); }});
  return moves;
}

std::vector<TimedMove> LastPicture::Smile() const {
  std::vector<TimedMove> moves;
  // Until the last challenge is won, the first boss is left out and doesn't smile. The delays
  // count the moves and not the bosses, so the first smile starts at once either way.
  for (size_t boss = HasBeatenAll() ? 0 : 1; boss < mBosses.size(); ++boss) {
    const auto smile = CrewProgressionScreen::GetStoryGraphicTexture(Format("Smile{0}", boss + 1));
    moves.push_back(
        {.Delay = 0.4f * static_cast<float>(moves.size()),
         .Length = 0.6f,
         .Apply = [portrait = mBosses[boss], smile](float share) { portrait->Flash(share, smile); }});
  }
  return moves;
}

// Whoever taps has seen enough. He may do so while the picture still moves.
Routine LastPicture::Hold(double seconds) {
  const double end = Time::Now() + seconds;
  co_await Until{[this, end] { return mGoesOn || Time::Now() >= end; }};
  // Cleared after the wait and not before it: a tap during the move that came before ends this
  // wait at once, and is then used up, so the next wait runs its time.
  mGoesOn = false;
}

Routine LastPicture::Take() {
  constexpr double kToRead = 2.5, kToEnjoy = 5;
  co_await Tween::Play(ComeIn());
  co_await Tween::Play({.Length = 0.3f, .Apply = Tween::Fade(Words, 0, 1)});
  co_await Hold(kToRead);
  co_await Tween::Play({.Length = 0.3f, .Apply = Tween::Fade(Words, 1, 0)});
  co_await Tween::Play(Smile());

  Headline->Owner()->SetActive(true);
  Confetti->Play();
  for (const char* sound : {AudioEvent::HUD_WinRace, AudioEvent::Multiplayer_RaceWin})
    AudioManager::PlaySound(sound);
  co_await Hold(kToEnjoy);
  // The words have faded to 0 by now, but the last fade sets the alpha of the pieces to 1 - share,
  // which starts near 1 and would bring them back.
  Words->SetShown(false);
  co_await Tween::Play(
      {.Length = 1, .Apply = [this](float share) { UIHelpers::SetAlphaOfPieces(*Owner(), 1 - share); }});
}
