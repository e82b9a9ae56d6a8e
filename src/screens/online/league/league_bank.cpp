/*
 * Plays the count of a streak's winnings as a list of timed steps. Present stores the winnings,
 * lets the Add methods append steps for respect, boost and cash, then advances the list each frame
 * until it ends or the button skips it. Each Add method starts its rows where the one before left
 * them, so their order matters. The steps write to the rows and the top bar through ShowRP and
 * ShowCash, and share a single glow. Place must come before Remove, which needs the frame's
 * height.
 */
#include "screens/online/league/league_bank.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/online/league/league_frame.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/controls/dummy_text_button.h"
#include "widgets/bars/common_ui.h"

COMPONENT(LeagueBank)

namespace {

using Colours::White;
using SceneObjectHelper::SetLocalX;
using SceneObjectHelper::SetLocalY;

constexpr float kStep = 0.5f;    // seconds
constexpr float kBelow = -1.5f;  // where rows come from
constexpr float kRaised = 0.35f;
constexpr Colour kBoostColour{1, 0.8f, 0.25f};
constexpr Colour kRespectGlow{0.8f, 0.15f, 0.12f}, kBoostGlow{0.8f, 0.45f, 0.05f},
    kCashGlow{0.08f, 0.4f, 0.8f};

std::function<void(float)> Lift(Ref<SceneObject> row, float from, float to) {
  return [=](float share) {
    // A row appears with the first step that moves it.
    row->SetActive(true);
    SetLocalY(row, glm::mix(from, to, share));
  };
}

// Icon and text stand in the middle of their row when the text has become this.
void Centre(Sprite& icon, TextSprite& text, const std::string& last) {
  constexpr float kGap = 0.06f;
  // Takes the icon's origin to be its middle and the text's its left edge. With an icon of 0.3 and
  // a text of 0.64 the whole is 1 wide: left is -0.5, the icon goes to -0.35 and the text to
  // -0.14.
  const float left = -(icon.Width() + kGap + text.WidthOf(last)) / 2;
  SetLocalX(icon.Owner(), left + icon.Width() / 2);
  SetLocalX(text.Owner(), left + icon.Width() + kGap);
}

// The rows above make room for the next one.
TimedMove ComeIn(std::function<void(float)> makeRoom) {
  return {.Length = kStep, .Ease = Tween::SlightlyBackOut, .Apply = std::move(makeRoom), .OnBegin = [] {
            AudioManager::PlaySound(AudioEvent::Multiplayer_SwooshGleam);
          }};
}

// Counts, with a tick for each new number, while sparks fly at the counter in the top bar.
TimedMove CountUp(int from, int to, Ref<ParticleSystem> sparks, const char* lastSound,
                  std::function<void(int, float)> show) {
  return {.Length = kStep,
          .Apply =
              [=, shown = from](float share) mutable {
                // The fraction is cut off, so 0 to 7 gives 3 at half time. The end is taken from
                // the target itself, so that rounding can't leave the count short.
                const int value =
                    share < 1 ? from + static_cast<int>(static_cast<float>(to - from) * share) : to;
                // exchange stores the new number and returns the old one, so the tick sounds at
                // most once a frame, however far the count has jumped.
                if (std::exchange(shown, value) != value)
                  AudioManager::PlaySound(AudioEvent::Multiplayer_RpCount);
                show(value, Easing::CubicInOut(share));
              },
          .OnBegin = [=] { sparks->Play(); },
          .OnEnd =
              [=] {
                sparks->Stop();
                AudioManager::PlaySound(lastSound);
              }};
}

}  // namespace

void LeagueBank::LockTopBar(bool locked) {
  const Ref bar = CommonUI::Instance();
  bar->GetCashStats()->OverrideCash(0);
  bar->GetCashStats()->CashLockedState(locked);
  bar->GetRPStats()->OverrideRP(0);
  bar->GetRPStats()->RPLockedState(locked);
}

void LeagueBank::Place(const LeagueFrameRect& frame, float middle) {
  // Kept for Remove, which slides by this much; at 0 the rows would not move away.
  mFrameHeight = frame.Height;
  SetLocalY(Owner(), middle);
  SetLocalX(BankNext->Owner(), frame.Across(1) - 0.6f);
}

Routine LeagueBank::Present(Winnings winnings) {
  constexpr Vector3 kInFront{0, 0, 0.5f};
  // Stored first, because the Add methods and the steps they make read it.
  mWinnings = winnings;
  Owner()->SetActive(true);
  BankRPParticles->Owner()->SetPosition(CommonUI::Instance()->GetRPStats()->GetPointsTextCentre() - kInFront);
  BankCashParticles->Owner()->SetPosition(CommonUI::Instance()->GetCashStats()->getUITextCashCentre() -
                                          kInFront);
  // Saved respect is introduced by the blogger, who has left the middle before the respect row
  // comes there.
  if (!winnings.IsWon) co_await IntroduceBlogger();

  Steps steps;
  AddRespect(steps);
  if (winnings.BonusRP != 0) AddBoost(steps);
  if (winnings.IsWon) AddCash(steps);
  BankNext->ForceAwake();
  BankNext->Show(true);
  for (TweenStates show(std::move(steps)); !show.IsDone();) {
    // OnBankNext sets the flag; the remaining steps are then finished at once instead of advanced
    // by the frame's time.
    mSkip ? show.Finish() : show.Advance(Time::Delta());
    co_await NextFrame();
  }
  BankNext->Show(false);
  // After a skip the final amounts stay for a second, as the counting was cut short.
  if (mSkip) co_await Seconds(1);
}

Routine LeagueBank::Remove() {
  const Vector3 place = Owner()->LocalPosition();
  return Tween::Play({.Length = kStep,
                      .Ease = Easing::SineInOut,
                      .Apply = Tween::Slide(Owner(), place, place - Vector3(0, mFrameHeight, 0)),
                      .OnEnd = [this] { Owner()->SetActive(false); }});
}

Routine LeagueBank::IntroduceBlogger() {
  AudioManager::PlaySound(AudioEvent::HUD_WinRace);
  return Tween::Play({
      {.Length = kStep, .Ease = Tween::SlightlyBackOut, .Apply = Lift(Blogger, kBelow, 0)},
      {.Delay = kStep + 1.5f,
       .Length = kStep,
       .Ease = Easing::CubicIn,
       .Apply = Lift(Blogger, 0, kBelow - 0.3f),
       .OnEnd = [this] { Blogger->SetActive(false); }},
  });
}

void LeagueBank::AddRespect(Steps& steps) {
  // Measured with the bonus included, so the row needs no new centring when the boost is added.
  // For 900 and a bonus of 180 it is laid out for 1080 from the start.
  Centre(*BankRPIcon, *BankRPAmount, NumberFormat::Thousands(mWinnings.RP + mWinnings.BonusRP));
  const auto count = [this](int rp, float light) {
    ShowRP(rp);
    Light(*RPRow, kRespectGlow.WithAlpha(light));
  };
  steps.insert(steps.end(),
               {
                   {.Length = kStep, .Ease = Tween::SlightlyBackOut, .Apply = Lift(RPRow, kBelow, 0)},
                   {.Length = kStep / 2},
                   CountUp(0, mWinnings.RP, BankRPParticles, AudioEvent::Multiplayer_RpGleam, count),
                   {.Length = kStep, .Ease = Easing::CubicInOut, .Apply = Tween::Fade(BankGlow, 1, 0)},
               });
}

// Goes on from the respect row at height 0: that rises to 0.35 while the boost comes up to -0.3.
// The count then runs from the plain respect to the sum, say from 900 to 1080.
void LeagueBank::AddBoost(Steps& steps) {
  BankRPBoostText->Text = LocalisationManager::Format("TEXT_BOOST_PERCENT", mWinnings.BonusPercent) + "%";
  Centre(*BankRPBoostIcon, *BankRPBoostText, BankRPBoostText->Text);
  const auto makeRoom = [this](float share) {
    Lift(RPRow, 0, kRaised)(share);
    Lift(BoostRow, kBelow - 0.3f, -0.3f)(share);
  };
  const auto count = [this](int rp, float light) {
    ShowRP(rp);
    // The amount keeps the boost colour afterwards, since the fade below leaves its tint alone.
    BankRPAmount->Tint = Lerp(White, kBoostColour, light);
    Light(*RPRow, kBoostGlow.WithAlpha(light));
  };
  // The boost row goes out with the glow, because the cash row comes to almost the same height
  // next, -0.2 after -0.3.
  const auto fade = [this](float share) {
    BankGlow->Tint.A = BankRPBoostIcon->Tint.A = BankRPBoostText->Tint.A = 1 - share;
  };
  steps.insert(steps.end(), {
                                ComeIn(makeRoom),
                                {.Length = kStep},
                                CountUp(mWinnings.RP, mWinnings.RP + mWinnings.BonusRP, BankRPParticles,
                                        AudioEvent::Multiplayer_RpGleam, count),
                                {.Length = kStep, .Ease = Easing::CubicInOut, .Apply = fade},
                            });
}

void LeagueBank::AddCash(Steps& steps) {
  Centre(*BankCashIcon, *BankCashAmount, NumberFormat::Thousands(mWinnings.Cash));
  const auto makeRoom = [this](float share) {
    // The respect row stands at 0.35 after a boost and at 0 without one. Starting from the wrong
    // height would make it jump.
    Lift(RPRow, mWinnings.BonusRP != 0 ? kRaised : 0, kRaised + 0.07f)(share);
    Tween::Scale(RPRow, 1, 0.75f)(share);
    Lift(CashRow, kBelow - 0.2f, -0.2f)(share);
  };
  const auto count = [this](int cash, float light) {
    ShowCash(cash);
    Light(*CashRow, kCashGlow.WithAlpha(light));
  };
  steps.insert(steps.end(),
               {
                   ComeIn(makeRoom),
                   {.Length = kStep},
                   CountUp(0, mWinnings.Cash, BankCashParticles, AudioEvent::Multiplayer_CashGleam, count),
                   {.Length = kStep, .Ease = Easing::CubicInOut, .Apply = Tween::Fade(BankGlow, 1, 0)},
               });
}

// The top bar never shows more than he has.
void LeagueBank::ShowRP(int rp) {
  BankRPAmount->Text = NumberFormat::Thousands(rp);
  // With 1000 before, 300 counted and 1200 owned now, the bar stops at 1200 while the row still
  // shows 300.
  CommonUI::Instance()->GetRPStats()->OverrideRP(std::min(mWinnings.PreviousRP + rp, Player().GetPlayerRP()));
}

void LeagueBank::ShowCash(int cash) {
  BankCashAmount->Text = NumberFormat::Thousands(cash);
  // The same limit for cash: the earlier sum plus the count, but no more than he owns at this
  // moment.
  CommonUI::Instance()->GetCashStats()->OverrideCash(
      std::min(mWinnings.PreviousCash + cash, Player().GetCurrentCash()));
}

void LeagueBank::Light(const SceneObject& row, Colour colour) {
  // All rows share this glow, so it is moved to the height of the row being counted; the alpha of
  // the colour sets its strength.
  SetLocalY(BankGlow->Owner(), row.LocalPosition().y);
  BankGlow->Tint = colour;
}
