// What buttons of further popups in the workshop lead to.
// Would be used by popups in the workshop, as their actions.
#include "screens/garage/workshop_screen.h"

#include "core/metrics_log.h"
#include "handover/shop.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

void WorkshopScreen::OnNag_CustomiseCar() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::LiveryCustomise);
}

void WorkshopScreen::OnNag_GoBuyAds() {
  Handover::Shop.InitialiseForSelectPurchase(ShopItemType::Gold);
  VexaScreenManager::Instance()->PushScreenWithFakedHistory(ScreenID::Shop,
                                                            std::array{ScreenID::ShopOverview});
}

void WorkshopScreen::OnPrizesAwardedPopupDismiss() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
}

void WorkshopScreen::MetricsEvent() {
  Log::AnEvent(Events::CongratsUsePro);
}
