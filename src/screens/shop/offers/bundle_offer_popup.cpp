// A car with cash and gold, twice: as found on the left, restored on the right. Each side has its price and its
// button.
#include "cars/car_database.h"
#include "cars/car_stats_calculator.h"
#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/event_offers.h"
#include "screens/shop/choice_by_keys.h"
#include "screens/shop/offers/bundle_offer_snapshot_generator.h"
#include "screens/shop/offers/offer_price_tag.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/timelines/tween.h"
#include "widgets/panels/car_stats_elem.h"

// Presents one offer as two sections that share its details, each with its own car, amounts, price
// and button. The controller gives both the same offer and a flag, and that flag selects the
// side's details and the car's condition. A section's Setup has to run before its other methods,
// since they read the offer and the snapshot stored there. The slide and the wait for the car's
// picture then run as separate routines, so the section appears without waiting for the picture.
class BundleOfferPopupSection : public Component {
 public:
  void Setup(std::shared_ptr<const BundleOfferDetails> offer, bool isLoved);
  void OnBuy() { mOffer->OnBuy(mOffer->OfferID, Detail().NewProductName); }

 private:
  // The car's condition doubles as the side: restored means right, as found means left.
  const BundleOfferSectionDetail& Detail() const { return mSnapshot.IsLoved ? mOffer->Right : mOffer->Left; }
  void ShowStats();
  void ShowAmounts();
  Routine SlideIn();
  Routine ShowCar();

  Ref<Sprite> Car;
  Ref<CarStatsElem> CarStats;
  Ref<TextSprite> CashText, GoldText;
  Ref<OfferPriceTag> PriceTag;
  Ref<DummyTextButton> BuyButton;
  float CarScale = 0.6f;

  std::shared_ptr<const BundleOfferDetails> mOffer;
  BundleOfferCarSnapshot mSnapshot;

  FIELDS(Component, Car, CarStats, CashText, GoldText, PriceTag, BuyButton, CarScale)
  METHODS(Component, OnBuy)
};
COMPONENT(BundleOfferPopupSection)

void BundleOfferPopupSection::Setup(std::shared_ptr<const BundleOfferDetails> offer, bool isLoved) {
  mOffer = std::move(offer);
  // Set before the first call of Detail, which picks the side by it.
  mSnapshot = {mOffer->CarDBKey, isLoved};
  // The parts are the cash and the gold alone, so the car adds nothing to the crossed-out price.
  PriceTag->Show(Detail().NewProductName, {Detail().CashOrigProductName, Detail().GoldOrigProductName});
  BuyButton->ForceAwake();
  ShowStats();
  ShowAmounts();
  StartRoutine(SlideIn());
  StartRoutine(ShowCar());
}

void BundleOfferPopupSection::ShowStats() {
  // The restored car's index is calculated from the upgrades in its configuration, while the car
  // as found uses the index that its instance already has.
  const CarGarageInstance car = mSnapshot.GetCarConfig();
  CarUpgradeSetup setup{.CarDBKey = car.CarDBKey, .UpgradeStatus = car.UpgradeStatus};
  CarStats->Set(
      car.GetBaseCarTier(),
      mSnapshot.IsLoved
          ? CarStatsCalculator::Instance().CalculateStatsForStockCarWithUpgrades(setup, false).UpgradedPP
          : car.CurrentPPIndex);
}

// One alone stands in the middle.
void BundleOfferPopupSection::ShowAmounts() {
  const int cash = Detail().CashAmount, gold = Detail().GoldAmount;
  // An amount of zero gives an empty text instead of a plus sign with a zero.
  CashText->Text = cash == 0 ? "" : "+ " + CurrencyUtils::GetCashStringWithSpace(cash, false);
  GoldText->Text = gold == 0 ? "" : "+ " + CurrencyUtils::GetGoldStringWithSpace(gold, false);
  if (cash == 0) SceneObjectHelper::SetLocalX(GoldText->Owner(), 0);
  if (gold == 0) SceneObjectHelper::SetLocalX(CashText->Owner(), 0);
}

Routine BundleOfferPopupSection::SlideIn() {
  // Read before the tween moves the section, because this is where it has to end.
  const Vector3 place = Owner()->LocalPosition();
  // Starts 15 per cent further out sideways: a section at x -2 slides from -2.3 to -2, and one at
  // 2 from 2.3 to 2, so the two close in on each other.
  co_await Tween::Play({.Length = 0.3f,
                        .Ease = Tween::BackOut,
                        .Apply = Tween::Slide(Owner(), place * Vector3(1.15f, 1, 1), place)});
}

Routine BundleOfferPopupSection::ShowCar() {
  Car->Owner()->SetActive(false);
  BundleOfferSnapshotGenerator& generator = BundleOfferSnapshotGenerator::Instance();
  generator.QueueSnapshot(mSnapshot);
  // Leaving the queue is the sign that the picture was found in the cache or that its generation
  // has ended. If the same picture is already queued, this waits for that one.
  co_await Until([&] { return !generator.IsWaitingFor(mSnapshot); });
  const Asset<Texture> picture = mSnapshot.Load();
  // If nothing could be loaded the car stays hidden and the rest of the section is unaffected.
  if (!picture) co_return;
  // The offer's scale and the section's multiply: 1.5 and 0.6 give 0.9.
  Car->Show(picture, mOffer->CarSnapshotScale * CarScale);
  Car->Owner()->SetActive(true);
  co_await Tween::Play({.Length = 0.5f, .Apply = Tween::Fade(Car, 0, 1)});
}

class BundleOfferPopupController : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  void OnFrame() override;

  Ref<BundleOfferPopupSection> LeftSection, RightSection;
  Ref<TextSprite> CarName;

  ChoiceByKeys mKeys;

  FIELDS(PopUpDialogue, LeftSection, RightSection, CarName)
};
COMPONENT(BundleOfferPopupController)

void BundleOfferPopupController::Setup(std::shared_ptr<const PopUp> popUp) {
  // The argument is moved away here, so what follows reads the popup member instead.
  PopUpDialogue::Setup(std::move(popUp));
  const std::shared_ptr<BundleOfferDetails>& offer = popup->BundleOfferDetails;
  // Without an offer both sides are hidden, and no keys are added for them.
  for (BundleOfferPopupSection* section : {LeftSection, RightSection})
    section->Owner()->SetActive(offer != nullptr);
  if (!offer) return;
  CarName->Text =
      LocalisationManager::Translate(CarDatabase::Instance().GetCar(offer->CarDBKey)->MediumName());
  LeftSection->Setup(offer, false);
  RightSection->Setup(offer, true);
  // Needs a child named Highlight with a sprite below each section. The key calls OnBuy directly.
  for (BundleOfferPopupSection* section : {LeftSection, RightSection})
    mKeys.Add(section->Owner()->FindBelow("Highlight")->Get<Sprite>(),
              {section, &BundleOfferPopupSection::OnBuy});
}

void BundleOfferPopupController::OnFrame() {
  mKeys.Follow();
  PopUpDialogue::OnFrame();
}
