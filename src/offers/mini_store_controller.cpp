#include "offers/mini_store_controller.h"

#include "ui/popups/pop_up_database.h"
#include "ui/popups/pop_up_manager.h"

static void Show(const char* name, const TextId& bodyText, const PopUpButtonAction& closeButtonAction,
                 PopUpButtonAction goToShop, const PopUpButtonAction& shopButtonAction) {
  PopUp popUp = PopUp::Named(name);
  popUp.BodyText = bodyText;
  popUp.CancelAction = closeButtonAction;
  popUp.ConfirmAction = goToShop += shopButtonAction;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void MiniStoreController::ShowMiniStoreNotEnoughGold(const ItemTypeId& /*item*/, const ItemCost& /*cost*/,
                                                     const TextId& bodyText,
                                                     const PopUpButtonAction& closeButtonAction,
                                                     const PopUpButtonAction& /*buyButtonAction*/,
                                                     const PopUpButtonAction& shopButtonAction) {
  Show("Shop/NotEnoughGold", bodyText, closeButtonAction, &PopUpDatabaseCommon::Callback_OnGetMoreGold,
       shopButtonAction);
}
void MiniStoreController::ShowMiniStoreNotEnoughCash(const ItemTypeId& /*item*/, const ItemCost& /*cost*/,
                                                     const TextId& bodyText,
                                                     const PopUpButtonAction& /*useGoldAction*/,
                                                     const PopUpButtonAction& closeButtonAction,
                                                     const PopUpButtonAction& /*buyButtonAction*/,
                                                     const PopUpButtonAction& shopButtonAction) {
  Show("Shop/NotEnoughCash", bodyText, closeButtonAction, &PopUpDatabaseCommon::Callback_OnGetMoreCash,
       shopButtonAction);
}
