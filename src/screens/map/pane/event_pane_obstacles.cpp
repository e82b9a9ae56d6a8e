// Why the player can't race: an icon for each reason, and a bubble that explains them in turn.
#include "career/feature_car_controller.h"
#include "core/scene/scene_object_helper.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/map/pane/event_pane.h"
#include "texts/localisation_manager.h"
#include "ui/popups/bubble_manager.h"

namespace {

constexpr float kBubbleHeight = 0.34f, kTextSize = 0.13f;

bool IsCarTierCorresponding(const RaceEventData& event) {
  // Without a car set up the answer is no, and callers rely on that: they look at
  // PlayerPhysicsSetup only after a yes.
  if (!Player().PlayerPhysicsSetup) return false;
  return event.IsDailyBattle() || event.IsRegulationRace() || event.IsOnlineEvent() ||
         event.IsFeatureCarEvent() || Player().GetCurrentCar()->GetBaseCarTier() == event.Tier;
}

std::vector<RaceEventRestriction> RestrictionsOf(const RaceEventData& event) {
  // A copy, so the event's own list stays as it is. The feature car's model goes to the front and
  // is thus the first to get an icon.
  std::vector<RaceEventRestriction> all = event.Restrictions;
  if (const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
      feature && event.IsFeatureCarEvent())
    all.insert(all.begin(), {.RestrictionType = eRaceEventRestrictionType::CAR_MODEL, .Model = feature->Car});
  return all;
}

}  // namespace

void EventPane::MakeBubble() {
  mBubble = BubbleManager::Instance()->ShowEmptyBubble(Vector3(0), PaneWidth() - 0.16f, kBubbleHeight, false,
                                                       0.5f, true);
  // As a child of the icons' object it shares their place, so MoveNipple can be given an icon's
  // local position.
  mBubble->GetParentTransform()->SetParent(RestrictionIcons, false);
  mBubble->GetParentTransform()->SetLocalPosition(0, 0.02f, -0.1f);
  mBubble->GetTextSprite()->MaxWidth = 0;
}

// An empty tank is too little, even for a race that costs nothing.
bool EventPane::IsFuelEnough() const {
  const int fuel = FuelManager::Instance().GetFuel();
  return fuel > 0 && fuel >= CurrencyDatabase::FuelCostForEvent(mEvent);
}

bool EventPane::IsCarAllowed() const {
  return IsCarTierCorresponding(*mEvent) &&
         std::ranges::all_of(RestrictionsOf(*mEvent),
                             [](const auto& rule) { return rule.IsMetBy(*Player().PlayerPhysicsSetup); });
}

// The fuel must stay first, as OnFuelReplenish looks only at the front. A wrong tier ends the
// search either way: alone it is the one obstacle, and after a lack of fuel it isn't mentioned.
void EventPane::FindObstacles() {
  mObstacles.clear();
  if (!IsFuelEnough())
    mObstacles.push_back({IconFuel, LocalisationManager::Translate("TEXT_EVENT_PANE_FUEL_EMPTY")});
  if (!IsCarTierCorresponding(*mEvent)) {
    if (!mObstacles.empty()) return;
    const std::string tier = ToUpper(CarInfo::TierString(mEvent->Tier, true));
    return AddObstacle(Restriction1Graphic, "map_restriction_manufacturer",
                       LocalisationManager::Format("TEXT_INCORRECT_TIER_BODY", tier));
  }
  // Taken from the back, so Restriction1Graphic goes first. There are two icons for rules, and a
  // third broken rule is left out.
  std::vector<Sprite*> icons{Restriction2Graphic, Restriction1Graphic};
  for (const RaceEventRestriction& restriction : RestrictionsOf(*mEvent)) {
    if (icons.empty() || restriction.IsMetBy(*Player().PlayerPhysicsSetup)) continue;
    AddObstacle(icons.back(), restriction.GetTextureName(), restriction.ToLocalisedString());
    icons.pop_back();
  }
}

// A rule without an icon of its own has that of the car.
void EventPane::AddObstacle(Sprite* icon, const std::string& picture, std::string text) {
  // This only sets the picture. ShowObstacles activates the icon once the whole row is known.
  icon->Show(Texture::Load("Map_Screen/" + (picture.empty() ? "map_restriction_manufacturer" : picture)));
  mObstacles.push_back({icon, std::move(text)});
}

void EventPane::ShowObstacles() {
  constexpr float kGap = 0.04f;
  RaceButton->Owner()->SetActive(mObstacles.empty());
  RaceButton->SetDisabled(!mObstacles.empty());
  RaceButton->SetState(GoRaceButton::eState::Normal);
  RestrictionIcons->SetActive(!mObstacles.empty() && !IsFeatureExpiredTimerVisible());
  // All go off first, since the last event may have used others.
  for (Sprite* icon : {IconFuel, Restriction1Graphic, Restriction2Graphic}) icon->Owner()->SetActive(false);
  if (mObstacles.empty()) return;

  // Starts at the row's left edge so that it is centred on 0. Two icons 0.3 wide give 0.02 - 0.17
  // - 0.17 = -0.32; their centres are then at -0.17 and 0.17.
  float x = kGap / 2;
  for (const Obstacle& obstacle : mObstacles) x -= (obstacle.Icon->Width() + kGap) / 2;
  for (const auto& [icon, text] : mObstacles) {
    icon->Owner()->SetActive(true);
    icon->Owner()->SetLocalPosition(
        SceneObjectHelper::To2DP({x + icon->Width() / 2, icon->Height() / 2 - 0.03f, 0}));
    x += icon->Width() + kGap;
  }
  if (!mBubble) MakeBubble();  // somebody has cleared the screen of bubbles
  mBubble->ShowNow();
  // Comes after the icons are placed, because the bubble's nipple points at the position of its
  // icon.
  Explain(0);
}

// Needs a bubble and an index within mObstacles. The letter size is set anew for each text before
// it is fitted, so that one long text doesn't decide the size of the next.
void EventPane::Explain(size_t obstacle) {
  mExplained = obstacle;
  mExplainedFor = 0;
  mBubble->SetText(mObstacles[obstacle].Text);
  mBubble->GetTextSprite()->CharacterSize = kTextSize;
  LocalisationManager::AdjustText(*mBubble->GetTextSprite(), PaneWidth() - 0.3f);
  mBubble->MoveNipple(mObstacles[obstacle].Icon->Owner()->LocalPosition().x);
}

void EventPane::ExplainInTurn() {
  constexpr float kTurn = 1.5f;
  if (mObstacles.empty()) return;
  // ShowObstacles makes a new bubble and starts again with the first reason.
  if (!mBubble) return ShowObstacles();
  // After 1.5 seconds the next one follows, and the remainder leads from the last back to 0. A
  // single obstacle follows itself.
  if ((mExplainedFor += Time::Delta()) >= kTurn) Explain((mExplained + 1) % mObstacles.size());
}
