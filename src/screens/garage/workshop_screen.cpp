/*
 * Runs the workshop screen: it readies the garage and the car on arrival, looks for awards and
 * prompts in each frame, and leads on to other screens from its tiles. OnActivate selects the car
 * first, because the badges and the picture prompts read the current car. mSwitchingScreen is
 * raised when a change of screen or mode begins, and holds back tile clicks, awards and prompts
 * from then on. What other screens have left in Handover, such as tried colours, is reported here
 * and reset.
 */
#include "screens/garage/workshop_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_info.h"
#include "cars/car_stats_calculator.h"
#include "core/metrics_log.h"
#include "economy/special_offers_controller.h"
#include "engine/draw/camera.h"
#include "guidance/objective_manager.h"
#include "handover/garage.h"
#include "handover/online.h"
#include "handover/results.h"
#include "offers/agent_nagger.h"
#include "offers/vexa_ad_manager.h"
#include "online/asset_background_downloader.h"
#include "online/multiplayer_utils.h"
#include "online/season_flow_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "screens/garage/garage_mode_switch.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/loading/loading_screen_manager.h"
#include "social/achievement_checks.h"
#include "social/social_controller.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/static_list.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/car_info_ui.h"
#include "widgets/loading/fade_quad.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(WorkshopScreen)

namespace {

using Item = WorkshopScreen::MenuItems;

// The position is the tile's index, which is cast to and from MenuItems and also picks the
// texture. A new tile needs the same place in all three.
constexpr std::pair<const char*, GenericListItem::Options> kTiles[] = {
    {"TEXT_MENU_ICON_SHOWROOM", kDividedTile | GenericListItem::RoundLeft},
    {"TEXT_MENU_ICON_UPGRADE", kDividedTile},
    {"TEXT_MENU_ICON_CUSTOMISE", kDividedTile},
    {"TEXT_MENU_ICON_MYCARS", kDividedTile},
    {"TEXT_MENU_ICON_NEXT", GenericListItem::ShouldToUpper | GenericListItem::RoundRight},
};

using Offer = SpecialOffer::OfferType;
// Several offers may share a tile. An offer that isn't listed here gets no overlay.
constexpr std::pair<Offer, Item> kTilesOfOffers[] = {
    {Offer::LovedCars, Item::Showroom},    {Offer::UnlovedCars, Item::Showroom},
    {Offer::AllCars, Item::Showroom},      {Offer::Upgrades, Item::Tuning},
    {Offer::Plates, Item::Customise},      {Offer::LiveryCost, Item::Customise},
    {Offer::LiveryBonus, Item::Customise},
};

// A feature's races are open, and the player hasn't looked at them yet.
bool WantFeatureCarPopup() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || feature->FeatureExpired() || Handover::GarageInMultiplayerMode) return false;
  const Ref objectives = ObjectiveManager::Instance();
  const ObjectiveEnum online = objectives->CurrentMultiplayerObjectiveEnum();
  // He must have seen the introduction but not yet clicked the pin. The three objectives send him
  // elsewhere, so the tooltip keeps quiet during them.
  return feature->GetProfileData().SeenTutorial && !feature->GetProfileData().ClickedPin &&
         objectives->CurrentSinglePlayerObjectiveEnum() != ObjectiveEnum::IntroduceMap &&
         online != ObjectiveEnum::PressOnlineWorld && online != ObjectiveEnum::PressOnlineNext;
}

}  // namespace

void WorkshopScreen::OnActivate(bool alreadyOnStack) {
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  TouchManager::Instance()->SetGesturesEnabled(true);
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
  CoverGarageUntilCarIsThere(alreadyOnStack);
  // Made anew on each activation, which resets what was tried on the last visit. Only a return
  // counts as coming back, and only then may the agent nag about upgrades.
  mPrompts = WorkshopPrompts(alreadyOnStack);
  ShowCarNow(Player().CurrentlySelectedCarDBKey());
  UpdateZoomHint();
  TellOthersOfArrival();
  ShowBadges();
  ReportNewColours();
  if (BasePlatform::ActivePlatform().UsesNativeSharing() || SocialController::TwitterSupportedAndLoggedIn())
    WorkshopPrompts::ShowTutorialTweetPopups();
  UpdateFeatureCarTooltip();
  GarageCarVisualsSettings::Instance()->ShowAssetsOfLook();
  AssetBackgroundDownloader::Instance().Resume();
  Camera::Main()->Near = 1;
  Handover::Results.PlayingAgain = false;
  Handover::Garage.ExpressMode = false;  // he may have been sent here from the upgrades at the track
}

// On a return only the background is put up. On a first arrival the automatic cameras are held
// back as well, until OnCarLoad frees them. If the car is already there, nothing is covered and no
// listener is added.
void WorkshopScreen::CoverGarageUntilCarIsThere(bool alreadyOnStack) {
  const Ref garage = SceneManagerGarage::Instance();
  if (garage->CarIsLoaded()) return;
  VexaScreenManager::Instance()->SetupBackground(BackgroundType::Tiled, TiledBackgroundMaterial, 0, nullptr);
  if (alreadyOnStack) return;
  GarageCameraManager::Instance()->SuppressAutoCams = true;
  garage->OnLoadCar.Add(this, &WorkshopScreen::OnCarLoad);
}

void WorkshopScreen::OnCarLoad() {
  GarageCameraManager::Instance()->SuppressAutoCams = false;
}

void WorkshopScreen::ShowCarNow(const std::string& carKey) {
  // Passes a copy, because OnActivate got carKey from this same player, and it may refer to the
  // very string that is being replaced.
  Player().SetCurrentlySelectedCarDBKey(std::string(carKey));
  Player().UpdateCurrentCarSetup();
  if (const Ref panel = CarInfoUI::IfThere()) panel->SetCurrentCarIDKey(carKey);
  AgentNagger::NoticeAnotherCar();
}

void WorkshopScreen::TellOthersOfArrival() {
  ObjectiveManager::Instance()->ProgressTutorialSkipCheck();
  if (const Ref adverts = VexaAdManager::Instance(); adverts->ShouldTriggerAdInWorkshop())
    adverts->TriggerAdvert(AdSpace::Default);
  SeasonFlowManager::OnEnteredWorkshop(this);
}

void WorkshopScreen::ShowBadges() {
  const CarGaragePtr car = Player().GetCurrentCar();
  // A boss car gets no mark here, even if it has something new.
  if (car->HasNewLiveriesOrPaint() && !car->IsBossCar()) Tile(Item::Customise)->ShowNew(true);
  if (const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer())
    for (const auto& [type, tile] : kTilesOfOffers)
      if (type == offer->Type) Tile(tile)->ShowSpecialOfferOverlay(true, -0.1f);
}

// Of all the colours that the player has tried, only the one with which he comes back counts.
void WorkshopScreen::ReportNewColours() {
  const auto report = [](int& colour, const std::string& itemClass) {
    // -1 stands for no colour tried. The exchange below puts it back as the event is built, so the
    // same colour isn't reported on the next arrival. Colour 7 with the class "clr" is logged as
    // "clr_7".
    if (colour == -1) return;
    Log::AnEvent(Events::PurchaseItem,
                 {{Parameters::ItmClss, itemClass},
                  {Parameters::Itm, itemClass + "_" + std::to_string(std::exchange(colour, -1))}});
  };
  // Has to come before the reports, which reset the paint colour to -1.
  if (Handover::Garage.NewPaintColor != -1) AchievementChecks::ReportColourChangeAchievement();
  report(Handover::Garage.NewPaintColor, "liv_clr");  // crossed over, as the reports are read
  report(Handover::Garage.NewLiveryColor, "clr");
}

void WorkshopScreen::OnDeactivate() {
  LoadingScreenManager::Instance()->ClearLoadingPanel();
  VexaCarouselScreen::OnDeactivate();
  // The garage may be gone by now, and then there is nothing to unhook or unload.
  if (const Ref garage = SceneManagerGarage::IfThere()) {
    garage->OnLoadCar.Remove(this, &WorkshopScreen::OnCarLoad);
    garage->UnloadFeatureCarTemplate();
    // What this screen was waiting for must not hold the camera on the next one.
    GarageCameraManager::Hold(Holding::Nothing);
  }
  // Clears only the nag that belongs to this screen, and leaves others pending.
  if (SocialController::CurrentSocialNag() == SocialTriggers::FeatureLivery)
    SocialController::ClearSocialNagTrigger();
}

// Counts a camera that is still moving as well as one that has arrived at the zoom. Without a
// camera there is no show.
bool WorkshopScreen::IsShow() const {
  const Ref camera = GarageCameraManager::IfThere();
  return camera && (camera->IsTransitioning() ||
                    camera->CurrentState() == GarageCameraManager::GarageCameraState::Zoomed);
}

void WorkshopScreen::OnDestroy() {
  // The bubble was made by BubbleManager, so the screen has to take it down itself.
  KillHint(mFeatureCarTooltip);
}

// ---- Each frame

void WorkshopScreen::OnFrame() {
  if (!SceneManagerGarage::IfThere()) return;  // on the way to a race
  UpdateFeatureCarTooltip();
  UpdateZoomHint();
  // The hints above are kept up to date even now, but awards, prompts and a request for the map
  // wait for a later frame.
  if (CarStatsCalculator::Instance().IsCalculatingPerformance() || mSwitchingScreen) return;
  // With the cutscene on the stack, neither another award nor news of feature cars may start. The
  // map request and the offers below still get their turn.
  if (!VexaScreenManager::Instance()->IsScreenOnStack(ScreenID::WorkshopFeatureLiveryCutscene)) {
    if (AwardFeatureLivery()) return GoTo(ScreenID::WorkshopFeatureLiveryCutscene);
    mPrompts.TellOfFeatureCars();
  }
  // Cleared as it is read, so one request leads to the map once. A request made during a
  // calculation survives the early return above.
  if (std::exchange(mMapScreenRequest, false)) return GoToMap();
  mPrompts.OfferNext();
}

void WorkshopScreen::UpdateZoomHint() {
  // For beginners only, while the first tier is the highest one unlocked. It gives way to any
  // bubble, so that two hints don't compete.
  uiTapToZoom->SetActive(RaceEventQuery::HighestUnlockedClass() == eCarTier::TIER_1 && IsCarouselShowing() &&
                         SceneManagerGarage::Instance()->CarIsLoaded() &&
                         !GarageCameraManager::Instance()->IsZoomedIn() &&
                         BubbleManager::Instance()->Messages().empty());
}

void WorkshopScreen::UpdateFeatureCarTooltip() {
  if (!WantFeatureCarPopup()) return KillHint(mFeatureCarTooltip);
  // Runs in every frame, so the handle keeps a second bubble from being put over the first.
  if (!mFeatureCarTooltip)
    mFeatureCarTooltip =
        BubbleManager::Instance()->ShowMessage("TEXT_FCAR_TOOLTIP_1", false, AboveTile(Item::Race), true, 1);
}

// For having won all races of a feature; and gold, if it was the last one of its maker.
bool WorkshopScreen::AwardFeatureLivery() {
  const CarGaragePtr car = Player().GetCurrentCar();
  const FeatureCarProfileData* progress = FeatureCarController::GetProfileDataForCar(car->CarDBKey);
  // Without progress, or with a race still to win, there is no award. With five events in a
  // feature, four completed ones aren't enough.
  if (!progress || std::ssize(progress->EventsCompleted) != FeatureCarController::NumFeatureEvents)
    return false;
  const std::string livery =
      CarInfo::LiveryAssetName(car->CarDBKey, FeatureCarController::GetFeatureLiveryName());
  // This makes the award a single one. OnFrame asks again and again, and without this test the
  // livery and the gold would be given each time.
  if (car->HasLivery(livery)) return false;
  car->AddLivery(livery);
  const FeatureCarConfig* feature = FeatureCarController::GetFeatureCarConfig(car->CarDBKey);
  // Gold is due only for a maker's series, and only when no feature follows: of three in a row,
  // the third one pays.
  if (feature && !feature->ManufacturerFeature.empty() && !FeatureCarController::FeatureBeside(*feature, 1))
    Player().AddGold(feature->ManufacturerCompletionGoldReward);
  return true;
}

// ---- Tiles

void WorkshopScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  // MenuItemTexturesHit needs an entry for each tile, as i indexes both.
  for (size_t i = 0; i < std::size(kTiles); ++i)
    VexaCarouselItemBuilder::AddBasicMenuItemToList(CarouselList(), static_cast<int>(i), kTiles[i].first,
                                                    MenuItemTexturesHit.at(i), kTiles[i].second);
  // Must follow the loop, as the tile has to exist before it can be selected.
  ChooseTile(Item::Race);
  MarkAllItemsAddedToCarousels();
  CreateCrosshair("Misc/Buckle");
}

// Works only after PopulateItemLists. The cast relies on the list holding nothing but basic menu
// items in the order of MenuItems.
BasicMenuListItem* WorkshopScreen::Tile(MenuItems item) const {
  return static_cast<BasicMenuListItem*>(CarouselList()->GetItem(static_cast<int>(item)));
}

void WorkshopScreen::ChooseTile(MenuItems item) {
  GetStaticList()->SetSelectedIndex(static_cast<int>(item));
}

BubblePlace WorkshopScreen::AboveTile(MenuItems item) const {
  return {Tile(item)->Owner(), {0, 0.4f, 0}};
}

void WorkshopScreen::OnItemClick(ListItem* item) {
  // Also drops clicks in the frames of a fade, when the next screen is already decided.
  if (mSwitchingScreen || !IsCarouselShowing()) return;
  switch (static_cast<Item>(static_cast<BasicMenuListItem*>(item)->Index())) {
    case Item::Showroom:
      return GoTo(ScreenID::Manufacturer);
    case Item::Tuning:
      // The only tile that fades to black first, so its screen is pushed later, from the routine.
      StartRoutine(FadeToUpgrades());
      return;
    case Item::Customise:
      return GoTo(ScreenID::Customise);
    case Item::CarSelect:
      return GoTo(ScreenID::CarSelect);
    case Item::Race:
      return OnStartButton();
  }
}

void WorkshopScreen::GoTo(ScreenKey screen) {
  // Raised before the push, so that whatever the push sets off already finds the screen closed to
  // clicks.
  mSwitchingScreen = true;
  VexaScreenManager::Instance()->PushScreen(screen);
}

Routine WorkshopScreen::FadeToUpgrades() {
  // Set here and not left to GoTo, because the fade takes several frames and a click on another
  // tile in between would push a second screen.
  mSwitchingScreen = true;
  GarageCameraManager::Instance()->SuppressZoomView = true;
  co_await FadeQuad::FadeToBlack(GarageCameraManager::FadeToBlackTime);
  GoTo(ScreenID::Tuning);
}

void WorkshopScreen::GoToMap() {
  AudioManager::PlaySound(AudioEvent::Frontend_GarageToMap);
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  const Ref objectives = ObjectiveManager::Instance();
  // The free livery is still to be had, so he is asked first. The map isn't pushed and
  // mSwitchingScreen stays down, which keeps the tiles usable behind the question.
  if (objectives->CurrentSinglePlayerObjectiveEnum() == ObjectiveEnum::OfferFreeLivery)
    return objectives->ShowFreeLiveryAreYouSurePopup();
  GoTo(ScreenID::CareerModeMap);
}

// ---- Other ways out

void WorkshopScreen::OnMultiplayerButton() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::PlayerList);
}

// ---- The career's look, and the online one

SceneObject* WorkshopScreen::ModeSwitchButton() const {
  return ModeSwitch->ButtonObject();
}

void WorkshopScreen::OnModeSwitch() {
  // Answers each press, even one that is refused below. The second sound is kept for a switch that
  // really starts.
  AudioManager::PlaySound(AudioEvent::Frontend_GarageToggle);
  if (!MultiplayerUtils::IsMultiplayerUnlocked()) return GarageModeSwitch::ExplainLock();
  if (mSwitchingScreen) return;
  AudioManager::PlaySound(AudioEvent::Crew_TextSlide);
  StartRoutine(SwitchGameMode());
}

Routine WorkshopScreen::SwitchGameMode() {
  mSwitchingScreen = true;
  // The lambda reads the mode when it is called, not when it is made, so it passes on the value
  // that holds at that moment of the switch.
  co_await ModeSwitch->Switch({this, [this] { ModeSwitchToMultiplayer(Handover::GarageInMultiplayerMode); }});
  // Nobody leaves the screen here, so the flag must come down again, or the tiles and prompts
  // would stay dead after the switch.
  mSwitchingScreen = false;
}
