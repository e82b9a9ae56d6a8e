/*
 * Fills four bars with the figures of one car and keeps the name banner in step with it. The car
 * comes from SetCurrentCarIDKey or from a change of the active profile; ResetCarData then gets the
 * figures from CarStatsCalculator, and Calibrate passes them to the bars. mIsUpToDate stays false
 * until the figures have really been set, so OnFrame repeats whatever came too early. Screens, the
 * profile and the calculator reach the panel through listeners added at start.
 */
#include "widgets/car_info_ui.h"

#include "cars/car_database.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_stats_calculator.h"
#include "engine/base/at_start.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"
#include "social/screenshot_capture.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/stack/screen_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/stat_bar.h"

COMPONENT(CarInfoUI)

namespace {

// How one bar is labelled and scaled. Most points to the member of the game data that holds the
// bar's full value, and UpIsGood is false where a lower figure is better, as for weight and shift
// time.
struct BarKind {
  const char* Heading;
  int FrontendStatBarData::* Most;
  bool UpIsGood;
};
// The order is power, weight, grip, gears, and must match Bars(), Layout::Bars, mCached and both
// lists of figures, since all are joined by index alone.
constexpr BarKind kBars[] = {{"TEXT_CAR_STATS_POWER:", &FrontendStatBarData::MaxHorsePower, true},
                             {"TEXT_CAR_STATS_WEIGHT:", &FrontendStatBarData::MaxCarWeight, false},
                             {"TEXT_CAR_STATS_GRIP:", &FrontendStatBarData::MaxTyreGrip, true},
                             {"TEXT_CAR_STATS_GEARS:", &FrontendStatBarData::MaxGearShiftTime, false}};

struct Layout {
  float Height;
  Vector3 Offset;
  std::array<float, 4> Bars;
};
constexpr float kPaneWidth = 1.32f;
const Layout kTuningLayout{1.74f, {0.69f, 0.17f, 1.1f}, {0.66f, 0.23f, -0.2f, -0.61f}};
const Layout kUsualLayout{1.64f, {0.7f, 0.3f, 0}, {0.6f, 0.21f, -0.18f, -0.57f}};

bool ScreenFillsBarsItself() {
  const ScreenKey screen = BarPlaces::CurrentScreen();
  return screen == ScreenID::Showroom || screen == ScreenID::ShowroomFreeCam ||
         screen == ScreenID::SportsPack;
}

}  // namespace

AT_START {
  ScreenManager::ScreenOpening.Add(+[](BaseScreen* opening) {
    // The cast gives null for a screen that is not a VexaScreen, and the panel is then hidden.
    const auto* screen = dynamic_cast<const VexaScreen*>(opening);
    if (const Ref panel = CarInfoUI::IfThere()) panel->ShowCarStats(screen && screen->ShowCarStats);
  });
  PlayerProfile::FastestCarSelected.Add(+[](const std::string& carDBKey) {
    if (const Ref panel = CarInfoUI::IfThere()) panel->SetCurrentCarIDKey(carDBKey);
  });
  CarStatsCalculator::UpgradeScreenStatsChanged.Add(+[](const UpgradeScreenCarStats& stats) {
    if (const Ref panel = CarInfoUI::IfThere()) panel->ResetCarDataWithUpgrades(stats);
  });
}

void CarInfoUI::OnCreate() {
  // Only the instance that IfThere() finds is registered, so a further copy is not.
  if (IfThere() == this) ScreenshotCapture::KeepOut(this);
  const auto makeBar = [&](SceneObject* container) {
    // The bars must be built before ShowCarStats below, which goes through all four of them.
    const Ref bar = StatBarTemplate->Build(container)->Get<StatBar>();
    bar->showArrows = Background != nullptr;
    return bar;
  };
  powerBar = makeBar(powerBarContainer);
  weightBar = makeBar(weightBarContainer);
  gripBar = makeBar(gripBarContainer);
  transmissionBar = makeBar(transmissionBarContainer);
  if (Background) Background->Init();  // its start would show it again
  ShowCarStats(false);
}

std::array<StatBar*, 4> CarInfoUI::Bars() const {
  return {powerBar, weightBar, gripBar, transmissionBar};
}

void CarInfoUI::ShowCarStats(bool show) {
  if (Background) Background->Hide(!show);
  for (StatBar* bar : Bars()) bar->Show(show);
}

void CarInfoUI::RepositionFor(ScreenKey id) {
  const Layout& layout = id == ScreenID::Tuning ? kTuningLayout : kUsualLayout;
  Offset->SetLocalPosition(layout.Offset);
  // The container is moved, not the bar in it. Half a bar's width to the left, at -0.61, centres
  // it.
  for (size_t i = 0; i < layout.Bars.size(); ++i)
    Bars()[i]->Owner()->Parent()->SetLocalPosition(-STATBAR_WIDTH / 2, layout.Bars[i], 0);
  if (!Background) return;
  Background->Width = kPaneWidth;
  Background->Height = layout.Height;
  // Half the width left and half the height up centres the pane: for tuning that is -0.66 and
  // 0.87. Init follows once size and place are set.
  Background->Owner()->SetLocalPosition(-kPaneWidth / 2, layout.Height / 2,
                                        Background->Owner()->LocalPosition().z);
  Background->Init();
}

// ---- Which car

void CarInfoUI::SetCurrentCarIDKey(const std::string& carDBKey, bool shouldHideCarStats) {
  mCarKey = carDBKey;
  // Cleared before ResetCarData, so that if that has to give up, OnFrame tries again.
  mIsUpToDate = false;
  if (mCarKey.empty()) return ShowCarStats(false);
  if (!shouldHideCarStats) ShowCarStats(true);
  ResetCarData();
}

// IfThere comes first, so Instance() is not asked for a database that does not exist yet.
static bool IsCatalogueReady() {
  return CarDatabase::IfThere() && CarDatabase::Instance().Ready();
}

void CarInfoUI::OnFrame() {
  if (!IsCatalogueReady()) return;
  // A different profile brings its own selected car. The pointer is remembered even if the reset
  // below fails, but mIsUpToDate keeps the work pending.
  if (const PlayerProfile* player = PlayerProfile::Active(); player && player != mProfile) {
    mProfile = player;
    mCarKey = player->CurrentlySelectedCarDBKey();
    mIsUpToDate = false;
  }
  if (!mIsUpToDate) ResetCarData();
}

void CarInfoUI::ResetCarData() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!IsCatalogueReady() || mCarKey.empty() || !player) return;
  // Only the headings are set and mIsUpToDate stays false, so the figures are filled in by OnFrame
  // once such a screen has gone.
  if (ScreenFillsBarsItself()) return SetHeadings();

  const Ref banner = CommonUI::Instance()->GetCarNameStats();
  // For an owned car the calculator's present figures are taken; no calculation is started here.
  if (player->IsCarOwned(mCarKey)) {
    UpdateScreenStats();
    const CarGaragePtr current = player->GetCurrentCar();
    banner->Reset(CarDatabase::Instance().GetCar(current->CarDBKey)->MediumName(), current->CurrentTier,
                  current->CurrentPPIndex);
    return;
  }
  const CarInfo& car = *CarDatabase::Instance().GetCar(mCarKey);
  CarStatsCalculator& calculator = CarStatsCalculator::Instance();
  calculator.CalculateStatsForStockCar(mCarKey);
  // The order matters: the stock figures are worked out, then chosen as the output, and only then
  // read by UpdateScreenStats.
  calculator.SetOutStats(eCarStatsType::STOCK_CAR);
  UpdateScreenStats();
  banner->Reset(car.MediumName(), car.BaseCarTier, calculator.stockCarPhysicsSetup()->NewPerformanceIndex);
}

// ---- The bars

void CarInfoUI::SetHeadings() {
  for (size_t i = 0; i < std::size(kBars); ++i)
    Bars()[i]->SetTitle(ToUpper(LocalisationManager::Translate(kBars[i].Heading)));
}

void CarInfoUI::Calibrate(size_t bar, Figure figure) {
  const int most = GameDataDatabase::Instance().GameData().FrontendCarStatBarData.*kBars[bar].Most;
  Bars()[bar]->Calibrate(STATBAR_WIDTH, static_cast<float>(figure.Current), static_cast<float>(most),
                         static_cast<float>(figure.Delta), kBars[bar].UpIsGood);
  // A figure is remembered only if its bar was active. One set on a hidden bar is therefore not
  // skipped as unchanged when ResetCarDataWithUpgrades brings it again.
  if (Bars()[bar]->IsActive()) mCached[bar] = figure;
}

void CarInfoUI::UpdateScreenStats() {
  // Without the game data there are no maxima to scale by. Returning here leaves mIsUpToDate
  // false.
  if (!GameDataDatabase::Instance().Ready()) return;
  SetHeadings();
  const CarStatsCalculator& car = CarStatsCalculator::Instance();
  const int figures[] = {car.HorsePower(), car.Weight(), car.TyreGrip(), car.GearShiftTime()};
  // A delta of 0 shows the car as it is, with no upgrade compared.
  for (size_t i = 0; i < std::size(figures); ++i) Calibrate(i, {figures[i], 0});
  mIsUpToDate = true;
}

void CarInfoUI::ResetCarDataWithUpgrades(const UpgradeScreenCarStats& stats) {
  const Figure figures[] = {{stats.CurrentHP, stats.DeltaHP},
                            {stats.CurrentWeight, stats.DeltaWeight},
                            {stats.CurrentGrip, stats.DeltaGrip},
                            {stats.CurrentGearShiftTime, stats.DeltaGearShiftTime}};
  for (size_t i = 0; i < std::size(figures); ++i)
    if (figures[i] != mCached[i]) Calibrate(i, figures[i]);
}
