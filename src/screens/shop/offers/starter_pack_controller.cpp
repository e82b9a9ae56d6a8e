/*
 * Follows the running bundle offer through two database events, and keeps the navigation bar's
 * icon, a bubble beside it and the countdown texts in step with it. OnOfferShown stores the id and
 * the expiry time, from which each countdown is worked out afresh, so no remaining time is stored.
 * While the offer is active, OnFrame refreshes the bubble and marks the offer's record once time
 * has run out. Dismissal removes the bubble and the icon, and tells the shop overview if it is
 * live.
 */
#include "screens/shop/offers/starter_pack_controller.h"

#include "core/wait_clock.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/bundle_offer_database.h"
#include "profile/player_profile.h"
#include "screens/shop/shop_overview_screen.h"
#include "texts/localisation_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"

COMPONENT(StarterPackController)
COMPONENT(StarterPackShopButtonController)

static Ref<Sprite> OfferIcon() {
  // The bars or their navigation bar may not exist, and callers have to expect null.
  const Ref bars = CommonUI::Instance();
  return bars && bars->NavBar() ? bars->NavBar()->StarterPackIcon : nullptr;
}

void StarterPackController::OnCreate() {
  BundleOfferDatabase::OfferShown.Add(this, &StarterPackController::OnOfferShown);
  BundleOfferDatabase::OfferDismissed.Add(this, &StarterPackController::OnOfferDismissed);
}

void StarterPackController::OnOfferShown(const BundleOfferProfileData& record) {
  mOfferID = record.OfferID;
  mExpireTime = record.ExpireTime;
  ShowOfferIcon(true);
}

void StarterPackController::OnOfferDismissed() {
  DismissBubbleMessage();
  ShowOfferIcon(false);
  if (auto* overview = VexaScreenManager::Live<ShopOverviewScreen>())
    overview->SetStarterPackButtonAndLogo(false);
}

void StarterPackController::ShowOfferIcon(bool show) {
  // Remembered even when there is no icon to switch, since OnFrame goes by this flag.
  mOfferActive = show;
  if (const Ref icon = OfferIcon()) icon->Owner()->SetActive(show);
}

void StarterPackController::OnFrame() {
  if (!mOfferActive || !PlayerProfile::Active()) return;
  UpdateBubbleMessage();
  // Looked up each frame by id, and may be missing. Expiry marks the record but doesn't end the
  // offer here: that takes OfferDismissed.
  BundleOfferProfileData* record = Player().GetBundleOfferWithID(mOfferID);
  if (record && TimerHasExpired()) record->IsInLastChance = true;
}

// ---- The countdown

TimeSpan StarterPackController::AvailabilityTimer() const {
  // Negative once the offer has expired, which is why the checks compare with zero by <= and not
  // by equality.
  return mExpireTime - WaitClock::Now();
}

// Shows the two largest units that matter: 25 hours and 10 minutes give 1 day and 1 hour, 90
// minutes give 1 hour and 30 minutes, and 45 seconds give 0 minutes and 45 seconds.
std::string StarterPackController::CountdownText(TimeSpan left, bool isShort) {
  const auto say = [=](const char* longID, const char* shortID, int large, int small) {
    return ToUpper(LocalisationManager::Format(isShort ? shortID : longID, large, small));
  };
  // Has to come first, because the parts of a negative span could pass the tests for non-zero
  // below.
  if (left <= TimeSpan()) return ToUpper(LocalisationManager::Translate("TEXT_STARTER_PACK_LAST_CHANCE"));
  if (left.Days() != 0)
    return say("TEXT_STARTER_PACK_DAYS_HOURS", "TEXT_STARTER_PACK_DAYS_HOURS_SHORT", left.Days(),
               left.Hours());
  if (left.Hours() != 0)
    return say("TEXT_STARTER_PACK_HOURS_MINUTES", "TEXT_STARTER_PACK_HOURS_MINS_SHORT", left.Hours(),
               left.Minutes());
  return say("TEXT_STARTER_PACK_MINUTES_SECONDS", "TEXT_STARTER_PACK_MINUTES_SECONDS_SHORT", left.Minutes(),
             left.Seconds());
}

std::string StarterPackController::GetCancelText() const {
  return TimerHasExpired() ? "TEXT_BUTTON_MISS_OUT" : "TEXT_BUTTON_MAYBE_LATER";
}

// ---- The bubble

void StarterPackController::UpdateBubbleMessage() {
  const Ref screens = VexaScreenManager::IfThere();
  const ScreenKey screen = screens ? screens->CurrentScreen() : ScreenID::Invalid;
  const Ref icon = OfferIcon();
  // Runs each frame, so leaving these two screens or hiding the icon takes the bubble away by the
  // next update.
  if ((screen != ScreenID::Home && screen != ScreenID::Workshop) || !icon || !icon->IsActive())
    return DismissBubbleMessage();
  const std::string text = CountdownText(AvailabilityTimer(), true);
  // A shorter text is put into the bubble as it stands; a longer one needs a new bubble.
  if (text.size() > mLastMessage.size()) DismissBubbleMessage();  // its window doesn't grow
  if (!mMessage) {
    mMessage =
        BubbleManager::Instance()->ShowMessage(text, true, {icon->Owner(), {0, -0.16f, 0}}, false, 0.98f);
  } else if (text != mLastMessage) {
    mMessage->SetText(text);
  }
  mLastMessage = text;
}

void StarterPackController::DismissBubbleMessage() {
  DismissHint(mMessage);
}

void StarterPackShopButtonController::OnFrame() {
  // Without the controller the text keeps what it showed last.
  if (StarterPackController::IfThere())
    AvailabilityTimer->Text = StarterPackController::Instance().GetTimeRemainingMessage();
}
