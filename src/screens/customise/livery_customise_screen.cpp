/*
 * Runs the row of liveries, the row of tints and the price box as one cycle. A choice that settles
 * sets the tint and goes through ChangeLivery, LiveryReady and a bake to ProcessBakeComplete,
 * which stores the livery only if he may wear it. AdjustMenusForSelectedLivery then decides what
 * the price box says and whether there is anything for Buy to sell. The same path takes an
 * unbought livery off again: DoBackup sends the stored one down it with mIsTakingOff set. The tile
 * index is the index into mLiveries throughout, with the car's own look at 0.
 */
#include "screens/customise/livery_customise_screen.h"

#include <algorithm>

#include "assets/async_switching.h"
#include "core/scene/template_placeholder.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/base/random.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_manager.h"
#include "handover/garage.h"
#include "screens/customise/customise_screen.h"
#include "screens/customise/livery_catalogue.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/share_car_button.h"
#include "ui/input/desk_keys.h"
#include "ui/lists/buckle.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/menu_background.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/cost_container.h"
#include "widgets/tiles/colour_swatch_list_item.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(LiveryCustomiseScreen)

namespace {

using namespace LiveryCatalogue;
using Texts = LocalisationManager;
using Offers = SpecialOffersController;
using State = BaseRuntimeControl::State;

constexpr auto kSlot = AsyncBundleSlotDescription::HumanCarLivery;
constexpr Vector3 kPriceBoxHideOffset{2, 0, 0};

CarGarageInstance& Car() {
  return *Player().GetCurrentCar();
}

// Asked afresh at each use, so once OnBought has completed the objective, the ordinary prices and
// the plain way out apply again.
bool IsOneFree() {
  return ObjectiveManager::Instance()->CurrentSinglePlayerObjectiveEnum() == ObjectiveEnum::OfferFreeLivery;
}

}  // namespace

void LiveryCustomiseScreen::OnActivate(bool alreadyOnStack) {
  mOfferDiscount = Offers::GetOffer(SpecialOffer::OfferType::LiveryCost);
  mOfferBonus = Offers::GetOffer(SpecialOffer::OfferType::LiveryBonus);
  mInitialTint = mTint = Car().AppliedLiveryColorIndex;
  mCurrentLivery = ToLower(Car().AppliedLiveryName);
  // Has to be read before ShowColourRow(false) below sets the height to 0, as it is what gives the
  // row its size back.
  mColourRowHeight = ColourList()->Height;
  RepaintScreen::OnActivate(alreadyOnStack);
  CreateCrosshair("Misc/Buckle");
  ColourBuckle->SetWidth(ColourList()->ItemWidth());
  ShowColourRow(false);
}

void LiveryCustomiseScreen::OnDeactivate() {
  // A load that ends later must not call into a screen that has gone.
  AsyncSwitching::Instance()->ClearCallbacks(kSlot, Owner());
  // Another screen has come in the middle of his trying.
  if (IsBusy() || mCurrentLivery != ToLower(Car().AppliedLiveryName)) {
    // What he tried was never stored, so the car's profile still holds the tint and livery to go
    // back to.
    SetTint(Car().AppliedLiveryColorIndex);
    if (GarageCar()) SceneManagerGarage::Instance()->LoadCurrentCar();
  }
  // Compares the stored tint, not mTint, so a tint that was only tried on an unbought livery isn't
  // handed over.
  if (Car().AppliedLiveryColorIndex != mInitialTint)
    Handover::Garage.NewLiveryColor = Car().AppliedLiveryColorIndex;
  RepaintScreen::OnDeactivate();
  CommonUI::Instance()->HideSpecialOfferSticker();
}

void LiveryCustomiseScreen::OnFrame() {
  // Done once, in the first frame that has a car. It puts the selected livery through the whole
  // path, which also settles whether the tints are shown.
  if (mWaitsForCar && GarageCar()) {
    mWaitsForCar = false;
    ChangeLivery(Selected());
  }
  // TakeEnter comes last, so the key is left alone for others unless the carousel is showing and
  // the livery isn't his.
  if (IsCarouselShowing() && !Owns(Selected()) && DeskKeys::TakeEnter()) PriceBox()->PressDefaultButton();
  const float away = CarouselInterpolator();
  CostContainerAnimOffset->SetLocalPosition(kPriceBoxHideOffset * away);
  ColourRow->SetLocalPosition(MenuBackground::UpperHideOffset * away);
}

// ---- The rows

void LiveryCustomiseScreen::PopulateItemLists() {
  RepaintScreen::PopulateItemLists();
  mLiveries = OfferedFor(Car(), IsOneFree());
  VexaCarouselItemBuilder::AddBasicMenuItemToList(LiveryList(), 0, "TEXT_MENU_ICON_NONE", NoneLiveryIcon,
                                                  kDividedTile | GenericListItem::RoundLeft);
  for (size_t i = 1; i < mLiveries.size(); ++i)
    VexaCarouselItemBuilder::AddBasicMenuItemToList(
        LiveryList(), static_cast<int>(i), "TEXT_EMPTY_STRING", mLiveries[i] + "_icon",
        i + 1 == mLiveries.size() ? kDividedTile | GenericListItem::RoundRight : kDividedTile);
  MarkLockedAndNew();
  // When the livery on the car isn't among those offered, the row starts on the car's own look.
  const auto worn = std::ranges::find(mLiveries, mCurrentLivery);
  LiveryList()->SetSelectedIndex(worn == mLiveries.end() ? 0 : static_cast<int>(worn - mLiveries.begin()));
  AdjustMenusForSelectedLivery();
  MarkAllItemsAddedToCarousels();
}

void LiveryCustomiseScreen::MarkLockedAndNew() {
  // Copied before the loop raises the field. With 1 seen and open liveries at 2, 2 and 3, all
  // three are marked new; against the field itself the second 2 would be missed. As the row is
  // sorted by level, the last one stored is the highest.
  const int seen = Car().HighestLiveryStageSeen;
  for (int i = 1; i < std::ssize(mLiveries); ++i) {
    const std::string& livery = mLiveries[static_cast<size_t>(i)];
    // Locked liveries don't raise the level seen, so they can still be marked as new once the body
    // opens them.
    if (IsLiveryLocked(Car(), livery)) {
      Tile(i)->Lock(true);
    } else if (UnlockLevel(livery) > seen) {
      Tile(i)->ShowNew(true);
      Car().HighestLiveryStageSeen = UnlockLevel(livery);
    }
  }
}

BasicMenuListItem* LiveryCustomiseScreen::Tile(int index) const {
  return static_cast<BasicMenuListItem*>(LiveryList()->GetItem(index));
}

const std::string& LiveryCustomiseScreen::Selected() const {
  return mLiveries.at(static_cast<size_t>(LiveryList()->SelectedIndex()));
}

bool LiveryCustomiseScreen::Owns(const std::string& livery) const {
  // The car's own look never has to be bought, whether it is a livery or the empty name.
  return livery.empty() || livery == mLiveries[0] || Car().HasLivery(livery);
}

bool LiveryCustomiseScreen::MayWear(const std::string& livery) const {
  return Owns(livery) && !IsLiveryLocked(Car(), livery);
}

void LiveryCustomiseScreen::SelectedItemChanged(ListItem* item) {
  // Both rows report here, and only the livery tiles are BasicMenuListItems. Swatches leave the
  // price box alone, since a tint doesn't change the price.
  const bool isLivery = dynamic_cast<BasicMenuListItem*>(item);
  // He has come back to the livery that is already on, so there is nothing to load and the price
  // box can stay.
  if (isLivery && Selected() == mCurrentLivery && !IsBusy()) return;
  if (isLivery) {
    PriceBox()->DisableBlackButtons();
    // From here until the choice settles, Buy finds nothing to sell, so a late press can't buy the
    // livery he has just left.
    mForSale.clear();
  }
  RepaintScreen::SelectedItemChanged(item);
}

void LiveryCustomiseScreen::OnSettled() {
  // The tint goes first, so that the bake started by ChangeLivery and the storing after it use the
  // new one. There is no swatch while the tint row is empty.
  if (const auto* swatch = static_cast<ColourSwatchListItem*>(ColourList()->SelectedItem()))
    SetTint(swatch->ColorIndex());
  ChangeLivery(Selected());
  AdjustMenusForSelectedLivery();
}

// ---- Trying one on

void LiveryCustomiseScreen::ChangeLivery(const std::string& livery) {
  const Ref slots = AsyncSwitching::Instance();
  // Drops the answer to an earlier request, so that when he moves on quickly only the last livery
  // chosen gets to the car.
  slots->ClearCallbacks(kSlot, Owner());
  // With no livery to load, or a locked one, the car is baked without any. A locked livery is thus
  // never shown, but still counts as the current one.
  if (!AsyncSwitching::IsLiveryName(livery) || IsLiveryLocked(Car(), livery))
    return LiveryReady(livery, nullptr);
  mIsLoading = true;
  slots->RequestAsset(kSlot, livery,
                      {this,
                       [this, livery](bool loadedOk, const std::string&) {
                         mIsLoading = false;
                         // When a load fails while he is trying, the bake still runs without an
                         // object, so mCurrentLivery keeps up with the row.
                         if (loadedOk || !mIsTakingOff)
                           LiveryReady(livery,
                                       loadedOk ? AsyncSwitching::Instance()->GetLivery(kSlot) : nullptr);
                       }},
                      Owner(), true);
}

void LiveryCustomiseScreen::LiveryReady(const std::string& livery, SceneObject* object) {
  mIsLoading = false;
  if (!GarageCar()) return;
  // On the way out the rows are left as they are. Swapping the swatches could change the tint that
  // DoBackup has just put back.
  if (!mIsTakingOff) {
    Tile(LiveryList()->SelectedIndex())->ShowNew(false);
    // Needs the loaded object as well as the name, so a locked livery with stripes shows no tints.
    SwapColourSwatches(object && IsTintable(livery));
  }
  RequestBake(object, {this, [this, livery] { ProcessBakeComplete(livery); }});
}

void LiveryCustomiseScreen::ProcessBakeComplete(const std::string& livery) {
  mCurrentLivery = livery;
  // Choosing a livery he owns is enough to store it, without a button. One that isn't his, or is
  // locked, remains a try.
  if (mIsTakingOff || !MayWear(livery)) return;
  Wear(livery, mTint);
}

void LiveryCustomiseScreen::Wear(const std::string& livery, int tint) {
  Car().AppliedLiveryName = livery;
  Car().AppliedLiveryColorIndex = tint;
}

void LiveryCustomiseScreen::SetTint(int index) {
  // Kept even without a car, because Wear and the swatch row read it from here.
  mTint = index;
  if (const Ref visuals = GarageCar()) visuals->SetCurrentLiveryColorIndex(index);
}

// Other liveries take the first tint, which is white. The one for stripes is kept for when he comes back to them.
void LiveryCustomiseScreen::SwapColourSwatches(bool isTintable) {
  // At first mIsTintable is empty and equals neither answer, so the first call always sets up the
  // row. Later calls go on only when the answer changes.
  if (std::exchange(mIsTintable, isTintable) == isTintable) return;
  ColourList()->Clear();
  ShowColourRow(isTintable);
  if (!isTintable) {
    // With tint 3 on stripes, moving to a plain livery keeps 3 here and puts 0 on the car. Back on
    // stripes, 3 is restored and this returns to -1.
    mLastTint = mTint;
    return SetTint(0);
  }
  if (mLastTint != -1) SetTint(std::exchange(mLastTint, -1));
  // Each swatch gets the number of items before it as its index: 0, 1, 2 and so on. So mTint
  // serves both as the colour index and as the place in the row.
  for (const Colour& tint : CarVisuals::LiveryColors)
    VexaCarouselItemBuilder::AddColourSwatchItemToList(ColourList(), tint, Colours::White,
                                                       ColourList()->NumItems());
  // This selection only shows the tint already on the car and isn't a choice of his.
  mIgnoreSelection = true;
  ColourList()->SetSelectedIndex(mTint);
  mIgnoreSelection = false;
  ColourList()->MarkAllItemsAdded();
}

void LiveryCustomiseScreen::ShowColourRow(bool show) {
  HasUpperCarousel = show;
  ColourList()->Height = show ? mColourRowHeight : 0;
  ColourBuckle->Owner()->SetActive(show);
  CommonUI::Instance()->GetMenuBackground()->OnScreenChanged(ID());
}

// ---- The price box

CostContainer* LiveryCustomiseScreen::PriceBox() const {
  return CostPlaceholder->GetBehaviourOnTemplate<CostContainer>();
}

ItemCost LiveryCustomiseScreen::PriceOf(const std::string& livery) const {
  // Both prices are 0, so Buy asks no question and no discount sticker is shown.
  if (IsOneFree()) return {};
  return {.GoldCost = Offers::ApplyDiscount(GetGoldCostFromAssetID(livery), mOfferDiscount),
          .CashCost = Offers::ApplyDiscount(GetCashCostFromAssetID(livery), mOfferDiscount)};
}

void LiveryCustomiseScreen::AdjustMenusForSelectedLivery() {
  const std::string& livery = Selected();
  const bool isPlain = LiveryList()->SelectedIndex() == 0;
  // Cleared first and set again only in the last branch below, so an owned, prize or locked livery
  // can never be bought.
  mForSale.clear();
  Sharing->Show(Owns(livery));
  SetStateOfLists(State::Active);
  CommonUI::Instance()->HideSpecialOfferSticker();
  PriceBox()->Show(!isPlain);
  BonusInformationBox->SetActive(!isPlain);
  if (isPlain) return;

  const int raceBonus = CurrencyDatabase::CalculateLiveryRaceBonus(
      Car().CurrentTier, GetCashCostFromAssetID(livery), GetGoldCostFromAssetID(livery));
  LiveryName->Text = ToUpper(GetNiceNameFromAssetID(Car(), livery));
  BonusBoxTextCash->Text = "+" + CurrencyUtils::GetCashString(raceBonus, false);
  // The order of the cases matters. An owned livery says so even if the fitted body is too low for
  // it, and a prize is named as one rather than given a body stage.
  if (Owns(livery)) {
    PriceBox()->SetForText("TEXT_COST_BOX_HEADING_OWNED", false);
    ShowSticker(false, raceBonus);
  } else if (IsFeatureCarPrizeLivery(Car(), livery)) {
    PriceBox()->SetForText("TEXT_FCAR_DECAL_LOCKED", false);
  } else if (IsLiveryLocked(Car(), livery)) {
    PriceBox()->SetForText(Texts::Format("TEXT_LIVERY_UNLOCKS_AT_BODY_STAGE", UnlockLevel(livery)), true);
  } else {
    const ItemCost price = PriceOf(livery);
    mForSale = livery;
    PriceBox()->SetForCost(price.CashCost, price.GoldCost, "TEXT_BUTTON_BUY", this, "OnBuyButton",
                           "OnBuyButtonGoldOnly", true);
    // Without a price left to pay there is nothing to take a discount from, but the bonus may
    // still be shown.
    ShowSticker(mOfferDiscount != 0 && price.CashCost + price.GoldCost > 0, raceBonus);
  }
}

void LiveryCustomiseScreen::ShowSticker(bool hasDiscount, int raceBonus) {
  // There is one sticker, and a discount goes before a bonus.
  if (!hasDiscount && mOfferBonus == 0) return;
  const Ref ui = CommonUI::Instance();
  // Only what the offer adds: if it raises a race bonus of 200 to 300, the sticker shows 100.
  const int more = Offers::ApplyBonus(raceBonus, mOfferBonus) - raceBonus;
  ui->SetSpecialOfferStickerParent(PriceBox()->Owner());
  ui->ShowSpecialOfferSticker({-0.72f, hasDiscount ? -0.32f : 0.18f, -0.25f},
                              hasDiscount ? Texts::Format("TEXT_STICKER_DISCOUNT", mOfferDiscount)
                                          : "+" + CurrencyUtils::GetCashString(more, false));
}

// ---- Buying

void LiveryCustomiseScreen::Buy(CostType payWith) {
  // A copy, because mForSale is cleared as soon as the menus change, while the callbacks below
  // still need the name.
  const std::string livery = mForSale;
  if (livery.empty()) return;  // he has chosen another since he pressed
  SetStateOfLists(State::Disabled);
  const ItemCost price = PriceOf(livery);
  // The button pressed decides only when there is a choice. With 500 cash and 20 gold, the gold
  // button pays in gold; with 500 cash and no gold, CASHANDGOLD is used whichever button it was.
  const bool hasBothPrices = price.CashCost > 0 && price.GoldCost > 0;
  Purchase purchase{.Item = ItemTypeId("lvry", livery),
                    .Cost = price,
                    .PayWith = hasBothPrices ? payWith : CostType::CASHANDGOLD};
  purchase.NotEnoughCashText = "TEXT_POPUPS_INSUFFICIENT_CASH_BODY_LIVERY";
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_LIVERY";
  if (price.CashCost + price.GoldCost > 0)
    purchase.Question = [name = GetNiceNameFromAssetID(Car(), livery)](const Purchase::Payment& due) {
      PopUp popUp = PopUp::Named("Customise/ConfirmLivery");
      popUp.FillBody(name, CurrencyUtils::GetCostStringBrief(due.CashCost, due.GoldCost));
      return popUp;
    };
  // The lists were disabled above. This makes them active again and puts the livery back on sale.
  purchase.OnGivenUp = {this, &LiveryCustomiseScreen::AdjustMenusForSelectedLivery};
  purchase.Give = {this, [this, livery](const Purchase::Payment&) {
                     Car().AddLivery(livery);
                     // Stored here, since the bake ran before the livery was his and
                     // ProcessBakeComplete therefore left it out.
                     Wear(livery, mTint);
                   }};
  purchase.OnBought = {this, [this, livery](const Purchase::Payment&) { OnBought(livery); }};
  purchase.Begin();
}

void LiveryCustomiseScreen::OnBought(const std::string& livery) {
  SocialController::SetNewSocialNagTrigger(SocialTriggers::NewDecal, GetNiceNameFromAssetID(Car(), livery));
  if (IsOneFree()) {
    ObjectiveManager::Instance()->CompleteCurrentObjective();
    CommonUI::Instance()->ShowBackMessage();
    CustomiseScreen::ShowBackMessage = true;
  }
  Handover::Garage.NewLiveryPurchases.push_back(livery);
  if (SocialController::TwitterSupportedAndLoggedIn() && GameRandom().Range(0, 2) == 0) {
    Sharing->Suggest("TEXT_TWEETNAG_LIVERY");
    Handover::Garage.NewLiveryPurchases.clear();  // or the workshop would ask again
  }
  // Now that he owns it, this turns the price box to "owned" and lets the lists move again.
  AdjustMenusForSelectedLivery();
}

// ---- Leaving

void LiveryCustomiseScreen::OnBackup() {
  if (IsOneFree())
    ObjectiveManager::Instance()->ShowFreeLiveryAreYouSurePopup({this, &LiveryCustomiseScreen::DoBackup});
  else
    DoBackup();
}

void LiveryCustomiseScreen::DoBackup() {
  Car().ClearNewLiveries();
  // He can go at once when the livery on the car is his to wear. So he can when he asks a second
  // time while the old one is being put back.
  if (mIsTakingOff || MayWear(mCurrentLivery)) return Leave();
  mIsTakingOff = mBackupRequested = true;
  SetStateOfLists(State::Disabled);
  PriceBox()->DisableBlackButtons();
  // The stored tint has to be on the car before the bake that ChangeLivery leads to.
  SetTint(Car().AppliedLiveryColorIndex);
  ChangeLivery(Car().AppliedLiveryName);
}
