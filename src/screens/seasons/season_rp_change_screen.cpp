// The last season is closed: its respect is counted once more, stamped, and gone.
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "economy/currency_utils.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_server_database.h"
#include "screens/seasons/season_parts.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/bars/common_ui.h"

using namespace SeasonParts;

// OnActivate() sets the texts and reads the old respect, then starts Show(), which colours both
// panels and plays Steps() one after another. The last step brings in the Continue button, and its
// handler starts the player afresh and opens the season intro.
class SeasonRPChangeScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::SeasonRPChange; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

  void OnActivate(bool) override {
    CommonUI::Instance()->HideAll();
    // Stays hidden until the last of Steps() pops it in, so the sequence is not cut short by an
    // early press.
    ContinueButton->SetCurrentState(BaseRuntimeControl::State::Hidden);
    StampText->Text = LocalisationManager::Translate("TEXT_SEASON_COMPLETE");
    // Has to follow the line that sets the text, since it fits that text to 85% of the stamp's
    // width.
    LocalisationManager::AdjustText(*StampText, StampObject->Width() * 0.85f);
    OldSeasonTitleText->Text = ToUpper(LocalisationManager::Translate("TEXT_LAST_SEASON"));
    NewSeasonTitleText->Text = ToUpper(LocalisationManager::Translate("TEXT_THIS_SEASON"));
    // Both counters start at zero. Count() then drives the old one up, while the new one keeps its
    // zero.
    OldSeasonRPText->Text = NewSeasonRPText->Text = RPText(0);
    // Must be read before Show() starts, because Steps() works out the length of the count from
    // it. Without a standing mOldSeasonRP is left alone, and from its initial 0 the count takes no
    // time.
    if (const auto* standing = SeasonServerDatabase::GetStandingsForLeaderboard(
            SeasonServerDatabase::GetMostRecentCompetedSeasonStandingsLeaderboardID()))
      mOldSeasonRP = standing->rp;
    StartRoutine(Show());
  }

  void OnDeactivate() override {
    // The screen may go while the shake from the first step is still running, so it is ended here.
    mShake.End();
    CommonUI::Instance()->ShowAll();
  }

  void OnContinueButton() {
    // Called before the swap, so the intro opens after the fresh start has been made.
    StartAfresh();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::SeasonIntro);
  }

 private:
  static std::string RPText(int rp) {
    return NumberFormat::Thousands(rp) + " " + CurrencyUtils::Vexa_RPSymbol;
  }

  // The nearest one that is known here, or -1.
  static int EventBefore(int eventID) {
    int nearest = -1;
    for (const SeasonEventMetadata& event : SeasonEventDatabase::Instance().GetAllEvents().Events)
      if (event.ID >= 1 && event.ID < eventID) nearest = std::max(nearest, event.ID);
    return nearest;
  }

  // Runs apart from the steps of Show(), so the wreaths go on turning after the last step is done.
  void OnFrame() override {
    for (Sprite* wreath : {OldWreathOverlay, NewWreathOverlay}) TurnShine(*wreath);
  }

  // A panel whose colour never comes keeps the one it has: the respect is reset all the same.
  Routine Paint(Ref<Sprite> panel, int eventID) {
    // LoadLayout() fills this through a reference. It lives in the routine's own frame and so
    // outlasts the wait; still empty afterwards, it means that no layout came.
    std::optional<SeasonConfiguration> layout;
    co_await LoadLayout(eventID, layout);
    if (layout) SetHue(*panel, layout->SharedInfo.BackgroundHue);
  }

  Routine Show() {
    const int event = SeasonServerDatabase::GetMostRecentActiveSeasonEventID();
    // Both colours are awaited before the first step, so a panel does not change its hue in full
    // view.
    co_await Paint(OldSeasonGroup, EventBefore(event));
    co_await Paint(NewSeasonGroup, event);
    // Each step is awaited, so its Delay counts from the end of the step before it.
    for (const TimedMove& step : Steps()) co_await Tween::Play(step);
  }

  // The count takes one second per 1000 respect, up to 1.5: 800 lasts 0.8 seconds, 1500 and 4000
  // both last 1.5, and 0 is over at once.
  std::vector<TimedMove> Steps() {
    const auto appear = [](Ref<SceneObject> object, const char* sound) {
      // Captures by value, because the callbacks run long after Steps() has returned and its
      // locals are gone.
      return [=] {
        object->SetActive(true);
        AudioManager::PlaySound(sound);
      };
    };
    const Ref<SceneObject> title = OldSeasonTitleText->Owner(), rp = OldSeasonRPText->Owner();
    return {{.Length = 0.4f,
             .Ease = Easing::CubicIn,
             .Apply = Tween::Together({Tween::Scale(OldSeasonGroup->Owner(), 2, 1),
                                       Tween::Fade(OldSeasonGroup, 0, 1), Tween::Fade(OldStripeOverlay, 0, 1),
                                       Tween::Fade(OldWreathOverlay, 0, 0.5f)}),
             .OnBegin = appear(OldSeasonGroup->Owner(), AudioEvent::Multiplayer_PrizeCardSlam),
             .OnEnd =
                 [this] {
                   // Shake and flash wait for the end of the move, the moment the card has shrunk
                   // from double to full size and seems to hit.
                   mShake.Start(CameraShakeCurve);
                   Flash->StartFlashAnimation();
                 }},
            {.Delay = 0.1f,
             .Length = 0.2f,
             .Ease = Easing::CubicIn,
             .Apply = Tween::Together({Tween::Scale(title, 1.6f, 1), Tween::ComeFrom(title, {0, 1, 0})}),
             .OnBegin = appear(title, AudioEvent::Multiplayer_ResultsStatsBlock)},
            {.Delay = 0.2f,
             .Length = 0.3f,
             .Ease = Easing::ExpoOut,
             .Apply = Tween::Scale(rp, 0, 1),
             .OnBegin = appear(rp, AudioEvent::Multiplayer_SwooshGleam)},
            {.Delay = 0.2f,
             .Length = std::clamp(static_cast<float>(mOldSeasonRP) / 1000, 0.0f, 1.5f),
             .Apply = [this](float share) { Count(share); }},
            {.Length = 0.2f,
             .Ease = Easing::ExpoOut,
             .Apply = Tween::Scale(rp, 1.1f, 1),
             .OnBegin = Tween::Plays(AudioEvent::Multiplayer_RpGleam),
             .OnEnd =
                 [this] {
                   // Started as a routine of its own, so the sequence does not wait for it. The
                   // dimming runs from 0.5 to 1.0 seconds after this point, while the stamp sets
                   // off at 0.75 and lands on the darkened screen at 1.15.
                   StartRoutine(Tween::Play(
                       {.Delay = 0.5f, .Length = 0.5f, .Apply = Tween::Fade(FullScreenDimmer, 0, 0.4f)}));
                 }},
            {.Delay = 0.75f,
             .Length = 0.4f,
             .Ease = Easing::CubicIn,
             .Apply = Tween::Together({Tween::Scale(StampObject->Owner(), 3, 1),
                                       Tween::Fade(StampObject, 0, 1), Tween::Fade(StampText, 0, 1)}),
             .OnBegin = appear(StampObject->Owner(), AudioEvent::Multiplayer_ResultsWonSlam),
             .OnEnd = [this] { StampDustParticles->Play(); }},
            {.Delay = 0.1f,
             .Length = 0.5f,
             .Ease = Easing::CubicIn,
             .Apply = [this](float share) { OldSeasonRPText->Tint = {0, 0, 0, 1 - share}; }},
            PopIn(ContinueButton, 0.2f)};
  }

  void Count(float share) {
    // The tick is left out at the full share, where the next step plays its own sound.
    if (share < 1) AudioManager::PlaySound(AudioEvent::Multiplayer_RpCount);
    // Rounding up shows at least 1 as soon as there is any share of a positive sum: of 250, a
    // share of 0.001 gives 1, 0.5 gives 125 and 1 gives 250. A double holds every int exactly, so
    // the final figure is the true one.
    OldSeasonRPText->Text = RPText(static_cast<int>(std::ceil(static_cast<double>(share) * mOldSeasonRP)));
  }

  Ref<Sprite> OldSeasonGroup, OldWreathOverlay, OldStripeOverlay, NewSeasonGroup, NewWreathOverlay;
  Ref<TextSprite> OldSeasonTitleText, OldSeasonRPText, NewSeasonTitleText, NewSeasonRPText, StampText;
  Ref<Sprite> StampObject, FullScreenDimmer;
  Ref<ParticleSystem> StampDustParticles;
  Ref<FullScreenFlash> Flash;
  Ref<DummyTextButton> ContinueButton;
  Curve CameraShakeCurve;

  int mOldSeasonRP = 0;
  OwnCameraShake mShake;

  FIELDS(VexaScreen, OldSeasonGroup, OldWreathOverlay, OldStripeOverlay, NewSeasonGroup, NewWreathOverlay,
         OldSeasonTitleText, OldSeasonRPText, NewSeasonTitleText, NewSeasonRPText, StampText, StampObject,
         FullScreenDimmer, StampDustParticles, Flash, ContinueButton, CameraShakeCurve)
  METHODS(VexaScreen, OnContinueButton)
};
COMPONENT(SeasonRPChangeScreen)
