/*
 * Supplies the entries of the debug menu: their names, directories, the scenes they are listed in
 * and what they do. Most are commands that call a plain function when pressed and change the
 * player's profile, the fuel, the objectives or the running game. The screen chooser works
 * differently: its panel fills a separate action list with one button per known screen, and
 * pressing one of those opens the screen or remembers that its template is missing.
 */
#include "debug/menu/fancy_debug_buttons.h"

#include <set>

#include "debug/menu/fancy_debug_panels.h"
#include "debug/menu/fancy_debug_screen.h"
#include "economy/fuel_manager.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/template.h"
#include "guidance/objective_manager.h"
#include "handover/game_systems.h"
#include "net/user_manager.h"
#include "objectives/first_steps.h"
#include "platform/file_utils.h"
#include "profile/player_profile.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/lists/vertical_list.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"

namespace {

using Directories = FancyDebugButton::Directories;
using Filters = FancyDebugButton::Filters;

constexpr int kCash = 500000, kGold = 2500, kSuperNitrousTiers = 5;

std::shared_ptr<FancyDebugButtonFilter> InFrontend() {
  return std::make_shared<FancyDebugButtonFilterScene>(SceneLoadManager::Scene::Frontend);
}

// Acts when it is pressed, and has no panel.
class FancyDebugButtonCommand : public FancyDebugButton {
 public:
  // A bare function pointer, so the lambdas given to it can't capture anything.
  FancyDebugButtonCommand(std::string text, Directories directories, Filters filters, void (*act)())
      : FancyDebugButton(std::move(text), std::move(directories), std::move(filters)), mAct(act) {}
  void OnPressed() override { mAct(); }

 private:
  void (*mAct)();
};

// ---- The profile

void ChangeCash(int by) {
  // Spending stops at zero: with 300000 in hand, -500000 becomes -300000. Adding is unaffected, as
  // long as the balance isn't negative.
  Player().AddCash(std::max(by, -Player().GetCurrentCash()));
}
void ChangeGold(int by) {
  Player().AddGold(std::max(by, -Player().GetCurrentGold()));
}

void AddSuperNitrous() {
  int& count = UserManager::CurrentAccount()->SuperNitrous;
  // The count is also the number of the tier just unlocked, one above its enum value. From 2 it
  // goes to 3 and marks tier value 2; at 5 it stays, and the last tier is marked again.
  count = Clamp(count + 1, 1, kSuperNitrousTiers);
  Player().SetSuperNitrousPurchaseForTier(static_cast<eCarTier>(count - 1), true);
}
void RemoveSuperNitrous() {
  UserManager::CurrentAccount()->SuperNitrous = 0;
  // Goes through all five tiers whatever the count was, so that purchases made in another way are
  // cleared as well.
  for (int tier = 0; tier < kSuperNitrousTiers; ++tier)
    Player().SetSuperNitrousPurchaseForTier(static_cast<eCarTier>(tier), false);
}

void AddFuel(int pips) {
  FuelManager::Instance().AddFuel(pips, FuelReplenishTimeUpdateAction::UPDATE,
                                  FuelAnimationLockAction::DONTCARE);
}
void AddLotsaFuel() {
  // The limit is checked before adding: 249 pips still get 50 more, 250 get none.
  if (Player().GetFuel() < 250) AddFuel(50);
}
void RemoveAllFuel() {
  if (Player().GetFuel() > 0) FuelManager::Instance().SpendFuel(Player().GetFuel());
}

void SkipTutorialRaces() {
  Objective* current = ObjectiveManager::Instance()->CurrentSinglePlayerObjective();
  // The cast gives null both when there is no current objective and when it is of another kind; in
  // either case nothing happens.
  if (auto* lessons = dynamic_cast<ObjectiveNewPlayer*>(current)) lessons->CompleteObjective();
}
void CompleteCurrentObjective() {
  if (Objective* current = ObjectiveManager::Instance()->CurrentSinglePlayerObjective())
    current->ObjectiveCompleted();
}

// ---- The game

// What can be downloaded or drawn again.
void ClearData() {
  // Files and caches go first and the reload comes last, so that the game starts again without the
  // old data.
  DeleteFiles(FileUtils::TemporaryCachePath(), {"asset_database_*"});
  CarSnapshotManager::Instance().ClearCache();
  BundleCache::Clear();
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::AssetDBChanged);
}

void ShakeGUICamera() {
  auto* shake = GUICamera::Instance()->Add<GUICameraShake>();
  // The strength falls from 1 at the start of the curve to 0 at its end, so the shaking fades out.
  shake->SetCurve(Curve({{0, 1}, {0.2f, 0.9f}, {0.4f, 0.6f}, {0.6f, 0.4f}, {0.8f, 0.2f}, {1, 0}}));
  shake->SetShakingDuration(10);
}

// Opens one screen. The caption is fixed when the button is made, so a screen found missing gets
// its prefix once the list is built anew.
class FancyDebugButtonPushScreen : public FancyDebugActionButton {
 public:
  explicit FancyDebugButtonPushScreen(ScreenKey screen)
      : FancyDebugActionButton((MissingScreens.contains(screen) ? "MISSING: " : "") + EnumName(screen)),
        mScreen(screen) {}

  void OnPressed() override {
    // The template is tried first, so that a screen without one is noted and not pushed. The name
    // is put together from the enum: a key Garage would look for "Screens/GarageScreen".
    if (Assets::Load<Template>("Screens/" + EnumName(mScreen) + "Screen"))
      VexaScreenManager::Instance()->PushScreen(mScreen);
    else
      MissingScreens.insert(mScreen);
  }

 private:
  // Shared by all these buttons and kept when they are destroyed, which lets the next list know
  // what was missing.
  static inline std::set<ScreenKey> MissingScreens;
  ScreenKey mScreen;
};

}  // namespace

// Makes new button objects at each call, though those for the frontend share a single filter.
std::vector<std::shared_ptr<FancyDebugButton>> MakeFancyDebugButtons() {
  const Directories root, profile{"Profile"}, nitrous{"Profile", "Super Nitrous"}, fuel{"Profile", "Fuel"},
      utils{"Utils"};
  // An empty list of filters lets a button through in any scene.
  const Filters anywhere, frontend{InFrontend()};
  const auto command = [](const char* text, const Directories& in, const Filters& when, void (*act)()) {
    return std::make_shared<FancyDebugButtonCommand>(text, in, when, act);
  };
  return {
      command("More Cash", root, frontend, [] { ChangeCash(kCash); }),
      command("Spend Cash", root, frontend, [] { ChangeCash(-kCash); }),
      command("More Gold", root, frontend, [] { ChangeGold(kGold); }),
      command("Spend Gold", root, frontend, [] { ChangeGold(-kGold); }),
      std::make_shared<FancyDebugButtonDirectorySuperNitrous>("Super Nitrous", profile),
      command("Add Super Nitrous", nitrous, anywhere, AddSuperNitrous),
      command("Reset Super Nitrous", nitrous, anywhere, RemoveSuperNitrous),
      command("Add Fuel", fuel, frontend, [] { AddFuel(1); }),
      command("Fill Tank", fuel, frontend,
              [] { FuelManager::Instance().FillTank(FuelAnimationLockAction::OBEY); }),
      command("Add Potential Fire Hazard", fuel, frontend, AddLotsaFuel),
      command("Remove Fuel", fuel, frontend, [] { FuelManager::Instance().SpendFuel(1); }),
      command("Drain Tank", fuel, frontend, RemoveAllFuel),
      command("Skip Tutorial Races", profile, frontend, SkipTutorialRaces),
      command("Skip Tutorial Cutscenes", profile, frontend,
              [] { ObjectiveBuyFirstCar::SkipCutscenes = true; }),
      command("Complete Current Single Player Objective", profile, frontend, CompleteCurrentObjective),
      std::make_shared<FancyDebugButtonBuildInfo>("Build Info", utils),
      command("Clear Data", utils, frontend, ClearData),
      command("Trigger Kickback", utils, anywhere,
              [] { GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnGameCenterChanged); }),
      std::make_shared<FancyDebugButtonLogChannels>("Log Channels...", utils),
      command("Award Free upgrade", utils, frontend, [] { Player().AddFreeUpgrade(1); }),
      command("GUICamera Shake", utils, frontend, ShakeGUICamera),
      std::make_shared<FancyDebugButtonSelectScreen>("Jump To Any Screen...", Directories{"Screens"},
                                                     frontend),
      std::make_shared<FancyDebugButtonDeviceQuality>("Device Quality", utils),
      std::make_shared<FancyDebugButtonObbTest>("OBB Test", utils),
  };
}

// ---- The ways to screens

std::vector<ScreenKey> FancyDebugButtonSelectScreen::FindScreens() {
  std::vector<ScreenKey> screens;
  // Entries of the enum that stand for no real screen are left out by their names.
  for (const auto& [name, number] : EnumValues<ScreenKey>())
    if (name != "Invalid" && !name.ends_with("__XXX_DOES_NOT_EXIST_XXX"))
      screens.push_back(static_cast<ScreenKey>(number));
  // Compared in lower case, so that capitals don't split the alphabet.
  std::ranges::sort(screens, {}, [](ScreenKey screen) { return ToLower(EnumName(screen)); });
  return screens;
}

bool FancyDebugButtonSelectScreen::DrawPanel() {
  // The list is filled just when it is empty; otherwise each drawing of the panel would add every
  // screen again. Returning true keeps this button selected meanwhile.
  if (MyScreen->ActionButtonList()->NumItems() > 0) return true;
  for (ScreenKey screen : FindScreens())
    MyScreen->AddActionButton(std::make_shared<FancyDebugButtonPushScreen>(screen));
  return true;
}
