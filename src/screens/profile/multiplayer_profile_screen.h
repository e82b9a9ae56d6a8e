// A racer's card as a licence that scrolls: his name and picture, his figures, and his best cars. The player's
// own, or an opponent's.
#pragma once

#include <memory>

#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class AvatarPicture;
class BigRankText;
class DummyTextButton;
class OpponentInfo;
class PlayerInfo;
class ProfileShare;
class Sprite;
class TextSprite;
class VerticalList;
class WindowPaneBatched;

class MultiplayerProfileScreen : public VexaCarouselScreen {
 public:
  // ---- Set by who opens it
  static inline bool IsOwnProfile = false;
  static inline std::shared_ptr<PlayerInfo> LocalPlayerInfo;
  static inline std::shared_ptr<OpponentInfo> Opponent;
  static void OnPlayerProfileActivate();  // it will show the player's own

  static inline Event<const std::shared_ptr<OpponentInfo>&> RaceWanted;  // against this opponent

  static const PlayerInfo& Info();
  static Colour GetTierColour();
  static Colour StatHeaderColour();

  ScreenKey ID() const override { return ScreenID::MultiplayerProfile; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  void OnRace();
  void ShareOnTwitter();
  void EnableClickPrevention() { StopOutsideClicksButton->SetActive(true); }
  void DisableClickPrevention() { StopOutsideClicksButton->SetActive(false); }

  std::optional<std::string> NameOverride;  // shown and shared in place of his name

 private:
  void PopulateItemLists() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void ShowWhoItIs();
  void ShowName(const std::string& name);
  void OfferSharing();
  std::string NameToShare() const;
  void RenderAndShare();
  void AddFigures();
  void AddCars();
  VerticalList& List() const;

  Ref<ListItem> ProfileHeader;
  Ref<TextSprite> UserNameText, BylineText, TierText;
  Ref<AvatarPicture> AvatarPic;
  Ref<Sprite> BackgroundHeader;
  Ref<WindowPaneBatched> Background;
  Ref<DummyTextButton> GoRaceButton, TwitterButton;
  Ref<BigRankText> RankText;
  Ref<SceneObject> StopOutsideClicksButton;
  Asset<Template> ProfileShareTemplate;

  Ref<ProfileShare> mProfileSharer;
  bool mPreviousGestureState = true;

  FIELDS(VexaCarouselScreen, ProfileHeader, UserNameText, BylineText, TierText, AvatarPic, BackgroundHeader,
         Background, GoRaceButton, TwitterButton, RankText, StopOutsideClicksButton, ProfileShareTemplate)
  METHODS(VexaCarouselScreen, OnRace, ShareOnTwitter)
};
