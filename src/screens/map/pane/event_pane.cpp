/*
 * Shows the chosen event and passes it on when the player starts the race. A choice goes through
 * Select, which keeps pointers to the event and its group and lets the old contents fade out; at
 * the end of that fade, ShowEvent fills the pane from those pointers and the fade in begins. Once
 * it has stopped, each frame explains the obstacles in turn instead. A locked tier takes another
 * path, through OnTierDisabled, and mIsLocked then keeps the countdowns and the refuelling from
 * touching the event that is still remembered. The event and group must outlive their stay in the
 * pane.
 */
#include "screens/map/pane/event_pane.h"

#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "core/scene/ui_helpers.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "handover/frontend.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "online/multiplayer_utils.h"
#include "online/seasons/season_countdown_manager.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pins/pin_pictures.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/bubble_message.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/event_summary.h"
#include "widgets/texts/fit_text.h"

COMPONENT(EventPane)

using State = BaseRuntimeControl::State;
using Texts = LocalisationManager;

namespace {

// Easy is open from the start. Normal needs CrewRaceSecond to be complete, and a higher index
// needs UnlockPro.
bool IsDifficultyOpen(int index) {
  return index == 0 ||
         Ask::IsObjectiveComplete(index == 1 ? ObjectiveEnum::CrewRaceSecond : ObjectiveEnum::UnlockPro);
}

// Portraits and badges come in sizes of their own.
void ShowAtHeight(Sprite& sprite, const std::string& path, float height) {
  // The scale is the wanted height in pixels over the picture's own, so a picture twice as tall
  // gets half the scale. If none is found, the sprite is hidden rather than left with the last
  // picture.
  const Asset<Texture> picture = Texture::Load(path);
  sprite.SetShown(static_cast<bool>(picture));
  if (picture) sprite.Show(picture, height * kPixelsPerUnit / static_cast<float>(picture->Height()));
}

// What a special offer has added stands beside the prize, and not in it as well.
void ShowPrizeWithoutBonus(const RaceEventData& event, TextSprite& cash, TextSprite& gold) {
  // With a prize of 1200 cash of which 200 are bonus, this shows 1000 and the sticker adds +200.
  const EventSummary::Prize whole = EventSummary::PrizeOf(event), bonus = EventSummary::BonusOf(event);
  EventSummary::ShowPrize({whole.Cash - bonus.Cash, whole.Gold - bonus.Gold}, cash, gold);
}
// Gold goes before cash when both are there. An empty string means no bonus, and ShowOfferSticker
// then hides the sticker.
std::string BonusText(const RaceEventData& event) {
  const EventSummary::Prize bonus = EventSummary::BonusOf(event);
  if (bonus.Gold > 0) return "+" + CurrencyUtils::GetColouredGoldString(bonus.Gold);
  return bonus.Cash > 0 ? "+" + CurrencyUtils::GetCashString(bonus.Cash, false) : "";
}

}  // namespace

void EventPane::OnCreate() {
  SetBackgroundSize();
  for (DummyTextButton* button : {EasyButton, NormalButton, HardButton, CustomButtonT, CustomButtonB})
    button->ForceAwake();
  for (DummyTextButton* button : {EasyButton, NormalButton, HardButton})
    Texts::AdjustText(*button->GetTextSprite(), button->Width - 0.12f);
  MakeBubble();
  FuelManager::Instance().OnFuelAutoReplenish.Add(this, &EventPane::OnFuelReplenish);
}

// ShowOfferSticker hangs the shared sticker on this pane, so it is hidden along with it. CommonUI
// may be gone by then, hence the question first.
void EventPane::OnDisable() {
  if (CommonUI::IfThere()) CommonUI::Instance()->HideSpecialOfferSticker();
}

void EventPane::OnDestroy() {
  KillHint(mBubble);
}

// ---- Being told what to show

void EventPane::OnEventSelected(const RaceEventData& event) {
  Select(event, nullptr);
}

// The chosen difficulty outlasts the group, so it may be closed here or beyond this group's
// events. It then falls back to easy, and stays there for later groups too. The group needs at
// least one event, or at() throws.
void EventPane::OnGroupSelected(const RaceEventGroup& group) {
  if (!IsDifficultyOpen(RaceGroupSelected) || RaceGroupSelected >= group.NumOfEvents()) RaceGroupSelected = 0;
  Select(group.RaceEvents.at(static_cast<size_t>(RaceGroupSelected)), &group);
}

// Takes the first event of the type's first group. For other types, or without events, the pane
// stays as it was.
void EventPane::SetUpForOnlineEvent(CustomPin::CustomType type) {
  const RaceEventDatabaseData& career = *RaceEventDatabase::Instance().EventData();
  const RaceEventGroup* group =
      type == CustomPin::CustomType::QuickRace      ? career.OnlineQuickRaceEvents.FirstGroup()
      : type == CustomPin::CustomType::ZaduVadOvuza ? career.ZaduVadOvuzaEvents.FirstGroup()
                                                    : nullptr;
  if (group && !group->RaceEvents.empty()) OnEventSelected(group->RaceEvents.front());
}

void EventPane::Select(const RaceEventData& event, const RaceEventGroup* group) {
  mEvent = &event;
  mGroup = group;
  CommonUI::Instance()->HideSpecialOfferSticker();
  // After DeactivateAll, or at the very start, there is nothing to fade out, so the event is shown
  // directly.
  if (std::exchange(mIsFirstSelection, false)) return ShowEvent();
  // A second choice during a fade out doesn't restart it. The fade ends on time and shows whatever
  // mEvent points to by then, so only the last choice appears.
  if (std::exchange(mAlphaState, AlphaState::Hide) != AlphaState::Hide) mFadeTime = 0;
  // mEvent is already the new event while the old one is still on screen, so a press now would
  // start a race the player can't see. ShowObstacles sets the button anew.
  RaceButton->SetDisabled(true);
}

// The jump to the end has to follow ShowEvent, which sets the time and alphas back to the start.
// The next frame's Fade then finds the curve finished and stops.
void EventPane::SkipAnimationIn() {
  if (!mEvent) return;
  mIsFirstSelection = false;
  ShowEvent();
  mFadeTime = AlphaFadingCurve.LastTime();
  ChangeAllAlphas(1);
}

void EventPane::ActivateAll() {
  Owner()->SetActive(true);
  SetActiveStateForItems(true);
}

void EventPane::DeactivateAll() {
  Owner()->SetActive(false);
  mIsFirstSelection = true;
}

// ShowEvent first turns all of these on, and its later steps turn off what the event doesn't need.
// A new step that hides something must therefore come after ActivateAll.
void EventPane::SetActiveStateForItems(bool active) {
  for (const Component* item : std::initializer_list<const Component*>{
           DifficultySpriteT, RaceButton, FuelCost, EasyButton, NormalButton, HardButton, CustomButtonB,
           CustomButtonT, FeatureExpiredText})
    item->Owner()->SetActive(active);
  for (SceneObject* item : {RestrictionIcons, RewardObjects, TimerParent}) item->SetActive(active);
}

void EventPane::OnFuelReplenish() {
  // Looking at the front is enough, because FindObstacles adds the fuel before any other obstacle.
  if (mEvent && !mIsLocked && !mObstacles.empty() && mObstacles.front().Icon == IconFuel && IsFuelEnough())
    ShowEvent();
}

// ---- Showing an event

void EventPane::ShowEvent() {
  mIsLocked = false;
  ActivateAll();
  FindObstacles();
  ShowGroupButtons();
  ShowPicture();
  constexpr int kBlue = 2;
  // The tier counts from 0 here and the pictures from 1, so an online event, with 2, gets glow_03
  // and the third of TierColors.
  ShowGlow(mEvent->IsOnlineEvent() ? kBlue : static_cast<int>(mEvent->Tier));
  ShowFuelCost();
  ShowTexts(EventSummary::Title(*mEvent), EventSummary::Description(*mEvent, mObstacles.empty()));
  // IsCarAllowed leaves out the fuel, so an empty tank doesn't hide the difficulty.
  DifficultySpriteT->Owner()->SetActive(!mEvent->IsOnlineEvent() && IsCarAllowed());
  if (!mEvent->IsOnlineEvent()) EventSummary::ShowDifficulty(*mEvent, *DifficultySpriteT, *DifficultyGraphic);
  ShowPrizeWithoutBonus(*mEvent, *CashValueSpriteT, *GoldValueSpriteT);
  LayOutEvent();
  ShowOfferSticker();
  ShowObstacles();
  ShowOnlineButtons();
  UpdateCountdowns();
  mAlphaState = AlphaState::Show;
  mFadeTime = 0;
  // Applied at once, so that the new contents aren't seen at full strength before the first Fade.
  // It also moves the picture, which needs the mPictureY that LayOutEvent has just set.
  ChangeAllAlphas(AlphaFadingCurve.At(0));
}

void EventPane::ShowGroupButtons() {
  for (int i = 0; DummyTextButton * button : {EasyButton, NormalButton, HardButton}) {
    // Without a group all three buttons are hidden. In one, a button needs both an event at its
    // index and its objective; the chosen one is highlighted.
    const bool isOpen = mGroup && i < mGroup->NumOfEvents() && IsDifficultyOpen(i);
    button->SetCurrentState(!mGroup                  ? State::Hidden
                            : i == RaceGroupSelected ? State::Highlight
                            : isOpen                 ? State::Active
                                                     : State::Disabled);
    const bool isPassedOver = isOpen && i != RaceGroupSelected;
    for (Sprite* piece : button->Owner()->GetAllBelow<Sprite>(true)) {
      // Open but unchosen difficulties are greyed and made fainter. The values are written in both
      // cases, since the materials keep those of the last event.
      piece->OwnMaterial()->SetFloat("_Greyness", isPassedOver ? 0.9f : 0);
      piece->OwnMaterial()->SetFloat("_Fade", isPassedOver ? 0.42f : 1);
    }
    ++i;
  }
}

void EventPane::ShowPicture() {
  PinPictures::ShowBackground(*EventSprite, *mEvent, 1);
  PinPictures::ShowEmblem(*EventSpriteOverlay, *mEvent, 1);
  PinPictures::ShowBoss(*EventSpriteBoss, *mEvent, 1);
  // Half the difference in height: an overlay of 1.0 over a picture of 1.4 gives -0.2, to which
  // twice the event's own offset is added.
  const float down = (EventSpriteOverlay->Height() - EventSprite->Height()) / 2;
  EventSpriteOverlay->Owner()->SetLocalPosition(0, down + 2 * mEvent->Parent()->GetOverlayOffset().y, -0.01f);

  int races = 0;
  // A boss race already has its picture from ShowBoss, so it is kept out with -1. Otherwise a
  // member from 0 up gets a portrait and frame: member 0 of tier 0 loads Crew/1/1.
  const int member = mEvent->IsBossRace() ? -1 : mEvent->IsProgressionRace(races);
  if (member >= 0)
    ShowAtHeight(*EventSpriteBoss,
                 Format("CharacterCards/Crew/{0}/{1}", static_cast<int>(mEvent->Tier) + 1, member + 1),
                 EventSpriteBossFrame->Height());
  EventSpriteBossFrame->SetShown(member >= 0);
  if (mEvent->IsFeatureCarEvent()) StartRoutine(WaitForFeatureCarPinTexture(), "FeatureCar");
}

Routine EventPane::WaitForFeatureCarPinTexture() {
  co_await Until{[] { return static_cast<bool>(CareerModeMapScreen::FeatureCarPinTexture); }};
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // The wait may have lasted over several choices, so the event, the lock and the feature car are
  // checked as they are now, not as they were when the routine began.
  if (!feature || mIsLocked || !mEvent->IsFeatureCarEvent()) co_return;
  EventSpriteOverlay->SetShown(true);
  EventSpriteOverlay->Show(CareerModeMapScreen::FeatureCarPinTexture, feature->EventPaneIconScale);
  EventSpriteOverlay->Owner()->SetLocalPosition(0, feature->EventPaneIconOffset, -0.01f);
}

void EventPane::ShowGlow(int tier) {
  EventGlow->Picture = Texture::Load(Format("Map_Screen/map_tier_image_glow_0{0}", tier + 1));
  GlowParticles->StartColour = TierColors.at(static_cast<size_t>(tier));
}

void EventPane::ShowFuelCost() {
  const bool isEnough = IsFuelEnough();
  FuelCost->Picture = Texture::Load(isEnough ? "Map_Screen/fuelcost_blue" : "Map_Screen/fuelcost_red");
  FuelCostNumber->Text = std::to_string(CurrencyDatabase::FuelCostForEvent(mEvent));
  FuelCostNumber->Tint = isEnough ? Colour::FromBytes(16, 104, 168) : Colour::FromBytes(146, 0, 0);
}

void EventPane::ShowTexts(const std::string& name, const std::string& description) {
  FitText(*NameSpriteT, name, NameSize, DescriptionSpriteT->MaxWidth);
  DescriptionSpriteT->Text = description;
}

void EventPane::ShowOfferSticker() {
  const std::string bonus = BonusText(*mEvent);
  if (bonus.empty()) return CommonUI::Instance()->HideSpecialOfferSticker();
  // The sticker is shared through CommonUI, so this pane claims it as parent before each showing,
  // and the position counts from here.
  CommonUI::Instance()->SetSpecialOfferStickerParent(Owner());
  CommonUI::Instance()->ShowSpecialOfferSticker({0, mEvent->IsDailyBattle() ? -2.04f : -2.12f, -0.3f}, bonus);
}

// Without a connection, the spare button says so in the place of the race's.
void EventPane::ShowOnlineButtons() {
  // Only an event without obstacles is replaced this way. With obstacles the race button is
  // already gone, and their icons give the reason.
  const bool isOffline =
      mEvent->IsZaduVadOvuzaEvent() && mObstacles.empty() && !MultiplayerUtils::IsMultiplayerOnline();
  CustomButtonT->SetCurrentState(State::Hidden);
  CustomButtonB->SetCurrentState(isOffline ? State::Disabled : State::Hidden);
  if (!isOffline) return;
  RaceButton->Owner()->SetActive(false);
  CustomButtonB->SetText("TEXT_MULTIPLAYER_OFFLINE", false, true);
}

// ---- Countdowns

bool EventPane::IsFeatureExpiredTimerVisible() const {
  // That is 259200 seconds. An expired feature car shows its text in any case, and ShowObstacles
  // hides the icons for it; the time remaining is shown only in the last three days and when
  // nothing else stands in the way.
  constexpr int kThreeDays = 3 * 24 * 3600;
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  return feature && mEvent->IsFeatureCarEvent() &&
         (feature->FeatureExpired() ||
          (mObstacles.empty() && feature->FeatureTimeRemainingInSeconds() <= kThreeDays));
}

// Runs at the end of ShowEvent and then on frames without a fade out. It only ever disables the
// race button; ShowObstacles is what enables it again.
void EventPane::UpdateCountdowns() {
  const int season = SeasonServerDatabase::GetMostRecentActiveSeasonEventID();
  TimerParent->SetActive(mEvent->IsZaduVadOvuzaEvent() && SeasonCountdownManager::HasEventStarted(season));
  if (TimerParent->IsActive()) TimerText->Text = SeasonCountdownManager::GetRemainingTimeString(season);
  // The kick is tried only in multiplayer mode, as the first condition is checked before the call.
  if (Handover::GarageInMultiplayerMode && MultiplayerUtils::KickFromMultiplayerIfNecessary())
    RaceButton->SetDisabled(true);

  FeatureExpiredText->Owner()->SetActive(IsFeatureExpiredTimerVisible());
  if (!FeatureExpiredText->IsActive()) return;
  // The text is active only if IsFeatureExpiredTimerVisible found a current feature car, so the
  // pointer isn't null here.
  FeatureCarConfig& feature = *FeatureCarController::GetCurrentFeatureCarConfig();
  FeatureExpiredText->Text = feature.FeatureExpired() ? Texts::Translate("TEXT_FCAR_EVENT_EXPIRED")
                                                      : Texts::Format("TEXT_FCAR_EVENT_EXPIRES_IN",
                                                                      feature.FeatureTimeRemainingText());
  if (feature.FeatureExpired()) RaceButton->SetDisabled(true);
}

// ---- What is locked

void EventPane::OnTierLocked(int tier) {
  // The online panel is -1 and has texts of its own. Text ids count from 1, so tier 0 reads
  // TEXT_TIER_1 and TEXT_TIER_LOCKED_1.
  if (tier < 0) return OnMultiplayerLocked();
  const auto text = [tier](const char* id) { return Texts::Translate(Format(id, tier + 1)); };
  OnTierDisabled(tier, text("TEXT_CHATTER_T{0}_C_PRERACE_TITLE") + "\n" + ToUpper(text("TEXT_TIER_{0}")),
                 text("TEXT_TIER_LOCKED_{0}"));
}

void EventPane::OnMultiplayerLocked() {
  // The online panel has no tier, so it borrows the badge and glow of the first.
  OnTierDisabled(0, Texts::Translate("TEXT_MULTIPLAYER_MULTIPLAYER"),
                 Texts::Translate("TEXT_MULTIPLAYER_MAP_LOCKED"));
}

void EventPane::OnTierDisabled(int tier, const std::string& name, const std::string& description) {
  // Set before LayOutHead, which chooses the picture's place and clip line by it. The emptied
  // obstacles keep ExplainInTurn from going on with those of the last event.
  mIsLocked = true;
  mObstacles.clear();
  CommonUI::Instance()->HideSpecialOfferSticker();
  SetActiveStateForItems(false);
  for (Sprite* picture : {EventSprite, EventSpriteOverlay, EventSpriteBossFrame}) picture->SetShown(false);
  ShowAtHeight(*EventSpriteBoss, Format("CharacterCards/Crew/Logos/Crew_{0}_Badge", tier + 1),
               -YClipPositionBoss - 0.4f);
  ShowGlow(tier);
  ShowTexts(name, description);
  LayOutHead();
  // This also calls off a fade out under way, which would otherwise end in ShowEvent and replace
  // the locked tier with the event.
  mAlphaState = AlphaState::Show;
}

// ---- Each frame

void EventPane::OnFrame() {
  mAlphaState == AlphaState::Stop ? ExplainInTurn() : Fade();
  // During a fade out mEvent is already the next event, so its countdowns must not appear among
  // the old contents.
  if (mEvent && !mIsLocked && mAlphaState != AlphaState::Hide) UpdateCountdowns();
}

void EventPane::Fade() {
  mFadeTime += Time::Delta();
  const bool isIn = mAlphaState == AlphaState::Show;
  // One curve serves both ways: a share of 0.25 gives an alpha of 0.25 on the way in and 0.75 on
  // the way out. At its end, a fade out goes on to ShowEvent, which starts the fade in, and a fade
  // in stops.
  const float share = AlphaFadingCurve.At(mFadeTime);
  ChangeAllAlphas(isIn ? share : 1 - share);
  if (mFadeTime < AlphaFadingCurve.LastTime()) return;
  if (!isIn) return ShowEvent();
  mAlphaState = AlphaState::Stop;
}

void EventPane::ChangeAllAlphas(float alpha) {
  for (const Component* piece : std::initializer_list<const Component*>{
           EventSprite, EventSpriteBoss, EventSpriteBossFrame, EventSpriteOverlay, FuelCost, FuelCostNumber,
           GoldValueSpriteT, CashValueSpriteT, NameSpriteT, DescriptionSpriteT, DifficultySpriteT,
           DifficultyGraphic, IconFuel, FeatureExpiredText, Restriction1Graphic, Restriction2Graphic,
           TimerText})
    UIHelpers::SetAlpha(piece, alpha);
  // The bubble can vanish while the pane lives on; ShowObstacles or ExplainInTurn makes another.
  if (mBubble) mBubble->ChangeAllTints(alpha);
  RaceButton->ChangeAllAlphas(alpha);
  MoveEventSprite(alpha);
}

// ---- Presses

void EventPane::OnRacePress() {
  // The touch is asked for last, so a press that can't start a race doesn't get that far.
  if (OnRacePressed.Empty() || Ask::IsMapStartingRace() || !TouchManager::AttemptToUseButton("GoRaceEvent"))
    return;
  StartRace();
  PopUpManager::Instance()->KillPopUp();
}

void EventPane::StartRace() {
  if (!mEvent) return;
  // Listeners are called before the LastRace values below are written, so during the call those
  // still tell of the race before.
  OnRacePressed(mEvent);
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  CareerModeMapScreen::LastRaceWasRegulation = mEvent->IsRegulationRace();
  CareerModeMapScreen::LastRaceWasFeatureCar = mEvent->IsFeatureCarEvent();
  CareerModeMapScreen::LastRaceTier = mEvent->Tier;
  CareerModeMapScreen::LastRaceCarUsed = Player().CurrentlySelectedCarDBKey();
}

void EventPane::ChooseFromGroup(int index) {
  // The exchange stores the new index and returns the old one, so pressing the chosen button again
  // does nothing. An index beyond the group's events would make at() throw; ShowGroupButtons shows
  // such buttons as disabled.
  if (!mGroup || std::exchange(RaceGroupSelected, index) == index) return;
  mEvent = &mGroup->RaceEvents.at(static_cast<size_t>(index));
  // Within a group the pane changes at once, without a fade, and obstacles and layout are worked
  // out anew for the new event.
  SkipAnimationIn();
}

void EventPane::OnNoFuelTap() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::GetMoreFuel);
}
