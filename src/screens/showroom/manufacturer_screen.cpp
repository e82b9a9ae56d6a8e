// The way in to the dealer: a row of the makers and of the five tiers, with the chosen one large above it.
#include <algorithm>
#include <map>

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/manufacturer_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/dealer.h"
#include "profile/player_profile.h"
#include "screens/showroom/showroom_stock.h"
#include "texts/localisation_manager.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_carousel_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/car_info_ui.h"
#include "widgets/panels/tier_icon_large.h"
#include "widgets/pictures/asset_texture_provider.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

// The row holds the makers first and then the tiers, and CurrentIndex runs through both.
// SelectedItemChanged stores the index and refreshes the large picture and the count of owned
// cars. ProgressToShowroom writes the choice into the dealer's handover and opens the showroom.
class ManufacturerScreen : public VexaCarouselScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Manufacturer; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void OnOverlayButtonClick() { ProgressToShowroom(); }

 private:
  void PopulateItemLists() override;
  void SelectedItemChanged(ListItem* item) override;
  void OnItemClick(ListItem* item) override;

  void AddManufacturers();
  void AddTiers();
  const Manufacturer* ChosenMaker() const;  // null for a tier
  // With 12 makers, index 12 is tier 0 and index 16 is tier 4. Call it only when ChosenMaker gives
  // null, as the result is negative for a maker.
  eCarTier ChosenTier() const { return static_cast<eCarTier>(CurrentIndex - std::ssize(mMakers)); }
  void ShowLargeManufacturerIcon(const std::string& asset);
  void UpdateBigOverlay();
  void ProgressToShowroom();

  Ref<Sprite> LargeManufacturerIcon;
  Ref<TierIconLarge> LargeTierIcon, TierIconTexturiser;
  Ref<TextSprite> uiTapToSelect, CarsOwnedText;
  float LogoScale = 1;

  struct Logo {
    // Once set, it also marks the logo as asked for, even while Picture is still empty.
    std::unique_ptr<AssetTextureProvider> Provider;
    Asset<Texture> Picture;
  };
  // These point at the database's own entries, so they are valid only as long as those stay where
  // they are.
  std::vector<const Manufacturer*> mMakers;
  std::map<std::string, Logo> mLogos;  // by asset; those that he has come by

  static inline int CurrentIndex = 0;  // for the whole run of the game

  FIELDS(VexaCarouselScreen, LargeManufacturerIcon, LargeTierIcon, TierIconTexturiser, uiTapToSelect,
         CarsOwnedText, LogoScale)
  METHODS(VexaCarouselScreen, OnOverlayButtonClick)
};

COMPONENT(ManufacturerScreen)

namespace {

constexpr int kTiers = 5, kTierIconPixels = 104;

// A tile wants its provider to itself.
class SharedProvider : public ITextureProvider {
 public:
  // The tile takes sole ownership of a provider, while the texturiser's is held by a shared
  // pointer. This wrapper is what the tile owns, and it passes both calls on.
  explicit SharedProvider(std::shared_ptr<ITextureProvider> provider) : mProvider(std::move(provider)) {}
  void StartFetch(Callback<Asset<Texture>> whenReady) override {
    mProvider->StartFetch(std::move(whenReady));
  }
  void CancelFetch() override { mProvider->CancelFetch(); }

 private:
  std::shared_ptr<ITextureProvider> mProvider;
};

// A maker needs all three pictures and at least one car in stock. The stable sort keeps makers
// with an equal sorter in the database's order.
std::vector<const Manufacturer*> MakersWithCars() {
  std::vector<const Manufacturer*> makers;
  for (const auto& [id, maker] : ManufacturerDatabase::Instance().Manufacturers())
    if (maker.logoAvailable && maker.iconAvailable && maker.badgeAvailable &&
        !ShowroomStock::OfManufacturer(id).empty())
      makers.push_back(&maker);
  std::ranges::stable_sort(makers, {}, &Manufacturer::sorter);
  return makers;
}

// A car belongs to a maker by its ManufacturerID or its CategoryID, so one feature car can mark
// two tiles.
bool HasFeatureCar(const Manufacturer& maker) {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  const CarInfo* car = feature ? CarDatabase::Instance().GetCar(feature->Car, true) : nullptr;
  return car && (car->ManufacturerID == maker.id || car->CategoryID == maker.id) &&
         !feature->FeatureExpired();
}

// An offer can name a car or a maker. The name is looked up as a car first, and only if there is
// none is it compared with the maker's name.
bool HasOffer(const Manufacturer& maker) {
  return std::ranges::any_of(ShowroomStock::NamedByOffer(), [&](const std::string& name) {
    const CarInfo* car = CarDatabase::Instance().GetCar(name, true);
    return car ? EqualsIgnoringCase(car->ManufacturerID, maker.id) : EqualsIgnoringCase(name, maker.name);
  });
}

// The first car in a maker's row gets the cutscene that shows all of them, and any other is
// introduced alone. Nothing happens once the tutorial has been seen or the car is owned.
void IntroduceFeatureCar(const Manufacturer& maker) {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || CarDatabase::Instance().GetCarManufacturerID(feature->Car) != maker.id ||
      feature->GetProfileData().SeenTutorial || !feature->IsFeatureCarEligbleForIntroductions() ||
      Player().IsCarOwned(feature->Car))
    return;
  VexaScreenManager::Instance()->PushScreen(FeatureCarController::GetManufacturerFeatureIndex(feature) == 0
                                                ? ScreenID::ShowroomManufacturerFeatureCarCutscene
                                                : ScreenID::ShowroomFeatureCarCutscene);
}

}  // namespace

void ManufacturerScreen::OnActivate(bool alreadyOnStack) {
  // AddTiers takes its icons from this object, so it is made ready before the base class's
  // activation.
  TierIconTexturiser->SetupForTexturising();
  CreateCrosshair("Misc/Buckle");
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  // On the way back from a screen above, the car info is set to the player's own selected car
  // again.
  if (alreadyOnStack) CarInfoUI::Instance()->SetCurrentCarIDKey(Player().CurrentlySelectedCarDBKey());
  // Until tier 2 is unlocked the player sees the hint to tap. After that the count of owned cars
  // takes its place.
  const bool knowsTheWay = RaceEventQuery::IsTierUnlocked(eCarTier::TIER_2);
  uiTapToSelect->Owner()->SetActive(!knowsTheWay);
  CarsOwnedText->Owner()->SetActive(knowsTheWay);
}

void ManufacturerScreen::OnDeactivate() {
  // This drops the providers together with the pictures, so the logos are fetched anew after the
  // next activation.
  mLogos.clear();
  VexaCarouselScreen::OnDeactivate();
}

// ---- The row

void ManufacturerScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  mMakers = MakersWithCars();
  // With no makers the tiers are left out as well. The request to go back has to wait until the
  // activation is over.
  if (mMakers.empty()) return AfterActivation({this, &ManufacturerScreen::RequestBackup});
  AddManufacturers();
  AddTiers();
  // The exchange empties the wish, so it moves the selection only once. With 12 makers, a wanted
  // tier of value 2 gives index 14.
  if (const auto tier = std::exchange(Handover::Dealer.WantedTier, std::nullopt))
    CurrentIndex = static_cast<int>(std::ssize(mMakers)) + static_cast<int>(*tier);
  // The index outlives the screen, and the row may have become shorter since, so it is held to the
  // last tile.
  GetHorizontalList()->SetSelectedIndex(std::min(CurrentIndex, CarouselList()->MaxIndex()));
  MarkAllItemsAddedToCarousels();
}

void ManufacturerScreen::AddManufacturers() {
  for (const Manufacturer* maker : mMakers) {
    BasicMenuListItem* tile = VexaCarouselItemBuilder::AddBasicMenuItemToList(
        CarouselList(), CarouselList()->NumItems(), maker->translatedName(), maker->icon,
        GenericListItem::ShowRightDivider);
    tile->ShowFeatureCarOverlay(HasFeatureCar(*maker));
    tile->ShowSpecialOfferOverlay(HasOffer(*maker), -0.35f);
  }
}

void ManufacturerScreen::AddTiers() {
  // The tiles must stand in the order of the eCarTier values, right after the makers, because
  // ChosenTier works the tier out from the position alone.
  for (int place = 0; place < kTiers; ++place) {
    const auto tier = static_cast<eCarTier>(place);
    VexaCarouselItemBuilder::AddBasicMenuItemToList(
        CarouselList(), CarouselList()->NumItems(), CarInfo::TierString(tier, false),
        std::make_unique<SharedProvider>(TierIconTexturiser->ProvideTexture(tier, kTierIconPixels)),
        GenericListItem::ShowRightDivider);
  }
}

const Manufacturer* ManufacturerScreen::ChosenMaker() const {
  return CurrentIndex < std::ssize(mMakers) ? mMakers[static_cast<size_t>(CurrentIndex)] : nullptr;
}

// ---- The chosen one

void ManufacturerScreen::SelectedItemChanged(ListItem*) {
  // Stored first, since ChosenMaker, ChosenTier and UpdateBigOverlay all read it.
  CurrentIndex = GetHorizontalList()->SelectedIndex();
  const Manufacturer* maker = ChosenMaker();
  LargeTierIcon->Owner()->SetActive(!maker);
  if (maker)
    ShowLargeManufacturerIcon(maker->logo);
  else
    LargeTierIcon->SetTier(ChosenTier());
  UpdateBigOverlay();

  const auto cars = maker ? ShowroomStock::OfManufacturer(maker->id) : ShowroomStock::OfTier(ChosenTier());
  const auto owned =
      std::ranges::count_if(cars, [](const CarInfo* car) { return Player().IsCarOwned(car->Key); });
  // Three owned out of eight shows as "3/8" after the label.
  CarsOwnedText->Text = Format("{0} {1}/{2}", LocalisationManager::Translate("TEXT_STATS_SCREEN_CARS_OWNED:"),
                               static_cast<int>(owned), static_cast<int>(cars.size()));
}

void ManufacturerScreen::ShowLargeManufacturerIcon(const std::string& asset) {
  // The callback below keeps this reference. That works because a map doesn't move its entries
  // when others are added; they go only when OnDeactivate clears it.
  Logo& logo = mLogos[asset];
  // A logo is asked for once. When its maker is chosen again, the UpdateBigOverlay that follows
  // shows the picture already held.
  if (logo.Provider) return;
  logo.Provider = std::make_unique<AssetTextureProvider>(asset);
  logo.Provider->StartFetch({this, [this, &logo](Asset<Texture> picture) {
                               logo.Picture = std::move(picture);
                               // By now another tile may be chosen. The update therefore starts
                               // from the current choice and doesn't simply show the picture that
                               // has just come.
                               UpdateBigOverlay();
                             }});
}

void ManufacturerScreen::UpdateBigOverlay() {
  const Manufacturer* maker = ChosenMaker();
  // This is empty for a tier and for a logo still on its way. The icon is hidden then, so the
  // previous maker's logo doesn't stay up.
  const Asset<Texture> logo = maker ? mLogos[maker->logo].Picture : nullptr;
  LargeManufacturerIcon->SetShown(static_cast<bool>(logo));
  if (logo) LargeManufacturerIcon->Show(logo, LogoScale);
}

void ManufacturerScreen::OnItemClick(ListItem* item) {
  // A tap on a tile that isn't the selected one doesn't open the showroom.
  if (item == CarouselList()->SelectedItem()) ProgressToShowroom();
}

void ManufacturerScreen::ProgressToShowroom() {
  // Without makers the row is empty, and the null from ChosenMaker would be taken for a tier.
  if (mMakers.empty()) return;
  DealerHandover& dealer = Handover::Dealer;
  const Manufacturer* maker = ChosenMaker();
  dealer.ScreenMode = maker ? ShowroomMode::Manufacturer : ShowroomMode::Tier;
  if (maker)
    dealer.CurrentManufacturer = maker->id;
  else
    dealer.CurrentTier = ChosenTier();
  // The handover is filled in before this. The showroom is pushed first and the cutscene after it,
  // so that the cutscene goes back to the showroom when it ends.
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
  if (maker) IntroduceFeatureCar(*maker);
}
