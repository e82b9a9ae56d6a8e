// The gallery of the prize cars that the player is collecting, three to a page. Each leads to its large photo.
#pragma once

#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class BubbleMessage;
class PipsElement;
class SinglePrizeListItem;
class TextSprite;

class PrizeListScreen : public VexaCarouselScreen {
 public:
  ScreenKey ID() const override { return ScreenID::PrizeList; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  // Those that he owns, as he bought them; those on order; then the others, the weakest first.
  static std::vector<std::string> SortedCars();

 private:
  void OnFrame() override;
  void PopulateItemLists() override;
  void OnItemClick(ListItem* item) override;
  void SelectedItemChanged(ListItem* item) override;

  void FitListToScreen();
  void OnScreenResize();
  void ExplainGallery();
  void OnTutorialPopupDismissed();
  Vector3 BubblePosition() const;
  void FollowMouseAndKeys();

  Ref<PipsElement> Pips;
  Ref<TextSprite> Title;
  Vector3 emptySpaceTutorialBubbleOffset{0, 0.2f, 0};

  std::vector<Ref<SinglePrizeListItem>> mTiles;  // of all pages; the empty ones come last
  int mCars = 0, mChosen = 0, mUnderMouse = -1;
  bool mIsOnScreenDueToTutorial = false;
  Ref<BubbleMessage> mBubble;

  FIELDS(VexaCarouselScreen, Pips, Title, emptySpaceTutorialBubbleOffset)
};
