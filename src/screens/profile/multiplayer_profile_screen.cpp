/*
 * Shows one racer's card, chosen by the static fields that the caller sets before the screen
 * opens. Info() picks the card from them, and names, colours, figures and cars are all read
 * through it. OnActivate renews the player's own card before anything is shown, then prepares a
 * separate object that draws the picture for sharing. The rows sit in a vertical list, and the
 * licence behind them is sized once and then follows the header.
 */
#include "screens/profile/multiplayer_profile_screen.h"

#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "engine/base/file.h"
#include "engine/draw/draw.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_replay.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "screens/profile/profile_share.h"
#include "screens/profile/stat_list_item.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/vertical_list.h"
#include "widgets/panels/big_rank_text.h"
#include "widgets/panels/ui_colours.h"
#include "widgets/pictures/avatar_picture.h"

COMPONENT(MultiplayerProfileScreen)

static constexpr float kMargin = 0.1f;  // of the licence around its rows
static constexpr float kRoomForName = 2.3f, kRoomForCar = 1.5f;

// IsOwnProfile decides, even if an opponent is still set from before. The reference points into
// the shared card, so it mustn't be kept once LocalPlayerInfo or Opponent is replaced.
const PlayerInfo& MultiplayerProfileScreen::Info() {
  const auto card = IsOwnProfile ? LocalPlayerInfo : Opponent ? Opponent->PlayerReplay->playerInfo : nullptr;
  if (!card) throw std::logic_error("nobody said whose card to show");
  return *card;
}

// The player's own tier is the highest he has unlocked, whatever he drives. An opponent's is that
// of his car, and a car that the database doesn't know counts as the first tier.
static eCarTier Tier() {
  if (MultiplayerProfileScreen::IsOwnProfile) return RaceEventQuery::HighestUnlockedClass();
  const CarInfo* car = CarDatabase::Instance().GetCar(MultiplayerProfileScreen::Info().CarDBKey, true);
  return car ? car->BaseCarTier : eCarTier::TIER_1;
}

Colour MultiplayerProfileScreen::GetTierColour() {
  return UIColours::GetProfileTierColour(Tier());
}

// A darker and thinner shade of the tier's colour: 1, 0.5, 0 with alpha 1 becomes 0.8, 0.4, 0 with
// alpha 0.75.
Colour MultiplayerProfileScreen::StatHeaderColour() {
  const Colour tier = GetTierColour();
  return {tier.R * 0.8f, tier.G * 0.8f, tier.B * 0.8f, tier.A * 0.75f};
}

void MultiplayerProfileScreen::OnPlayerProfileActivate() {
  LocalPlayerInfo = std::make_shared<PlayerInfo>();
  LocalPlayerInfo->PopulateFromLocalProfile();
  IsOwnProfile = true;
}

void MultiplayerProfileScreen::OnActivate(bool alreadyOnStack) {
  // Kept before it is changed, so that OnDeactivate can put back what the screen below had.
  mPreviousGestureState = TouchManager::Instance()->GesturesEnabled();
  TouchManager::Instance()->SetGesturesEnabled(true);
  if (IsOwnProfile) {
    // The avatar is settled first and the card then filled afresh from the profile, all before the
    // base class and ShowWhoItIs go on to use it.
    std::tie(Player().PreferredAvatarType, Player().PreferredVexaAvatarPicture) =
        AvatarPicture::FirstAvailable();
    OnPlayerProfileActivate();
  }
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  ShowWhoItIs();
  RankText->Owner()->SetActive(false);
  DisableClickPrevention();
  GoRaceButton->Show(!IsOwnProfile);
  OfferSharing();
}

void MultiplayerProfileScreen::OnDeactivate() {
  VexaCarouselScreen::OnDeactivate();
  TouchManager::Instance()->SetGesturesEnabled(mPreviousGestureState);
  // The sharer was built without a parent, so it doesn't go away with the screen and must be
  // destroyed here.
  if (mProfileSharer) Destroy(mProfileSharer->Owner());
}

void MultiplayerProfileScreen::OnFrame() {
  // The override may be set while the screen is open and is picked up on the next frame. The
  // comparison spares fitting the same name again every frame.
  if (NameOverride && *NameOverride != UserNameText->Text) ShowName(*NameOverride);
}

void MultiplayerProfileScreen::ShowWhoItIs() {
  const CarDatabase& cars = CarDatabase::Instance();
  ShowName(IsOwnProfile ? Player().GetPlayerRaceName() : Info().DisplayName);
  // For an unknown car the byline keeps the text it had.
  if (cars.PeekGetCar(Info().CarDBKey)) BylineText->Text = cars.GetCarNiceName(Info().CarDBKey);
  LocalisationManager::AdjustText(*BylineText, kRoomForCar);
  TierText->Text = CarInfo::TierStringShort(Tier(), true);
  BackgroundHeader->Tint = GetTierColour();
  if (IsOwnProfile)
    AvatarPic->SetAvatarPictureToSpecifiedAvatar(Info(), Player().PreferredAvatarType,
                                                 Player().PreferredVexaAvatarPicture);
  else
    AvatarPic->SetAvatarPictureToPreferredAvatar(Opponent->PlayerReplay->playerInfo, true);
}

void MultiplayerProfileScreen::ShowName(const std::string& name) {
  UserNameText->Text = name;
  LocalisationManager::AdjustText(*UserNameText, kRoomForName);
}

// ---- Sharing

void MultiplayerProfileScreen::OfferSharing() {
  const bool canShare = IsOwnProfile && SocialController::TwitterSupported();
  TwitterButton->Show(canShare);
  // Without sharing no sharer is built, so mProfileSharer stays empty.
  if (!canShare) return;
  TwitterButton->SetText(
      BasePlatform::ActivePlatform().UsesNativeSharing() ? "TEXT_MENU_ICON_SHARE" : "TEXT_SHARE_ON_TWITTER",
      false, true);
  mProfileSharer = ProfileShareTemplate->Build(nullptr)->Get<ProfileShare>();
}

// An override wins over the kind of name that the player prefers, so the picture bears the same
// name as the screen.
std::string MultiplayerProfileScreen::NameToShare() const {
  if (NameOverride) return *NameOverride;
  switch (Info().PreferredDisplayName) {
    case UserNameType::Vexa:
      return LocalisationManager::Translate("TEXT_REWARDS_YOU");
    case UserNameType::Facebook:
      return SocialController::GetFacebookName();
    case UserNameType::Gamecenter:
      return SocialGamePlatformSelector::Instance().GetCurrentAlias();
  }
  return "";
}

void MultiplayerProfileScreen::ShareOnTwitter() {
  // The picture is drawn as part of the drawing work and not at the tap. The screen may have
  // closed by then, which is why RenderAndShare looks for its sharer first.
  Draw::AddWork("Profile screen render Twitter image", {this, &MultiplayerProfileScreen::RenderAndShare});
}

void MultiplayerProfileScreen::RenderAndShare() {
  if (!mProfileSharer) return;
  Asset<Texture> avatar = AvatarPic->AvatarTexture();
  // A stock avatar stands in while there is no texture to show.
  if (!avatar) avatar = Texture::Load("VexaAvatars/avatar_v1");
  const Image picture = mProfileSharer->Render(Info(), NameToShare(), avatar);
  // The file comes first, because sharing depends on it: if writing fails, the share call is not
  // reached.
  if (WriteFile(SocialController::ProfileSnapshotPath(), picture.ToPng()) &&
      BasePlatform::ActivePlatform().UsesNativeSharing())
    SocialController::OnShareButton(SocialController::MessageType::SHARE_PROFILE, "", false);
}

// ---- The rows

VerticalList& MultiplayerProfileScreen::List() const {
  return dynamic_cast<VerticalList&>(*CarouselList());
}

void MultiplayerProfileScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  AddListItem(0, ProfileHeader);
  AddFigures();
  AddCars();
  // This needs the total height, so it comes after the last row. Rows of 5 units in all give a
  // licence of 5.2, with a margin above and below.
  Background->Height = List().TotalHeightOfAllItems() + 2 * kMargin;
  const float edge = Background->Width / 2 + 0.12f;
  List().SetXLimits(-edge, edge);
  MarkAllItemsAddedToCarousels();
}

void MultiplayerProfileScreen::AddFigures() {
  std::deque<StatBox::StatType> figures;
  // Empty closes the list of types and is not a figure itself, so a new type must stand before it
  // to be shown.
  for (int i = 0; i < static_cast<int>(StatBox::StatType::Empty); ++i)
    if (const auto type = static_cast<StatBox::StatType>(i); StatBox::MayShow(type, Info()))
      figures.push_back(type);
  // Create takes the figures that it shows off the front of the queue. It must take at least one
  // each time, or this loop would never end.
  while (!figures.empty()) {
    const Ref row = ListItemTemplates.at(0)->Build(List().Owner())->Get<StatListItem>();
    row->Create(figures, Info(), StatHeaderColour());
    AddListItem(0, row);
  }
}

void MultiplayerProfileScreen::AddCars() {
  if (!StatListCars::CanShow(Info())) return;
  const Ref cars = ListItemTemplates.at(1)->Build(List().Owner())->Get<StatListCars>();
  cars->Create(Info(), StatHeaderColour());
  AddListItem(0, cars);
}

// The licence moves with its rows.
void MultiplayerProfileScreen::OnLateFrame() {
  // With no rows yet the header has no place to follow.
  if (List().NumItems() == 0) return;
  // From the header's middle to its upper edge: at y = 1 with a height of 0.6 the edge is at 1.3,
  // and the licence goes to 1.4.
  const float top = ProfileHeader->Owner()->LocalPosition().y + ProfileHeader->ListItemHeight / 2;
  SceneObjectHelper::SetLocalY(Background->Owner(), top + kMargin);
}

void MultiplayerProfileScreen::OnRace() {
  if (!Opponent) return;
  // Logged only as long as he has never taken a multiplayer race, and before the call that may
  // start one.
  if (MultiplayerUtils::HasNeverTakenAMultiplayerRace()) Log::AnEvent(Events::SelectOpponent1);
  RaceWanted(Opponent);
}
