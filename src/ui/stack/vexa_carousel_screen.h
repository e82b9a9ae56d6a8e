// A screen around one or more rows of tiles, which slide away when the player looks at the car behind them.
#pragma once

#include "engine/object/template.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/stack/vexa_screen.h"

class BaseList;
class Buckle;
class HorizontalList;
class ListItem;
class MenuBackground;
class StaticList;

class VexaCarouselScreen : public VexaScreen {
 public:
  // The first fills the rows. Whoever overrides these two calls them, too.
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;  // first back to the carousels, then off the screen

  void StartAnimIn() override;
  void StartAnimOut() override;
  bool HasFinishedAnimation() const override;
  void ChangeAnimState(AnimState state) { CurrentAnimState = state; }
  bool IsCarouselShowing() const { return CurrentAnimState == AnimState::IN; }
  void Update() override;
  float GetCurrentHeightOfCarousels(bool biggestOnly) const;
  float TopOfCarousels() const { return Carousels->Position().y + GetCurrentHeightOfCarousels(false); }
  void SetStateOfLists(BaseRuntimeControl::State state);

  BaseList* CarouselList() const;
  HorizontalList* GetHorizontalList() const;
  StaticList* GetStaticList() const;
  Asset<Template> ListItemTemplate() const {
    return ListItemTemplates.empty() ? nullptr : ListItemTemplates[0];
  }

 protected:
  // Empties the lists and listens to them. Screens call it first and then add their items.
  virtual void PopulateItemLists();
  virtual void OnItemClick(ListItem* /*item*/) {}
  virtual void SelectedItemChanged(ListItem* /*item*/) {}

  void AddListItem(int list, ListItem* item);
  void MarkAllItemsAddedToCarousels();
  void EmptyUIListControls();
  void EmptySingleUIListControl(BaseList* list);
  void CreateCrosshair(const std::string& templatePath);  // "Misc/Buckle" or "Misc/PaintBuckle"

  void UpdateCarouselAnimations();
  float CarouselInterpolator() const { return mInterpolator; }  // 0 shown, 1 hidden

  OptionalRef<SceneObject> Carousels, CrosshairContainer, CarouselListParent;
  std::vector<Ref<BaseList>> CarouselLists;
  std::vector<Asset<Template>> ListItemTemplates;  // one for each list
  bool CarouselHiddenOnActivate = false;
  float TimeToWaitBeforeChangingSelection = 0.4f;  // until what he stops on is fetched
  Vector3 CarouselHideOffset{0, -1, 0}, CrossHairOffset{0, -0.1f, 0};

 private:
  void StartSlide(AnimState from, AnimState to, AnimState opposite);
  void SetOffset();
  void FitCrosshair();
  void PlaceCrosshair();
  void ShareOutKeys();

  float mAnimationTimer = 0;
  float mInterpolator = 0;  // 0 shown, 1 hidden
  Vector3 mCarouselOrigin{0}, mCrosshairOrigin{0};
  Ref<MenuBackground> mMenuBackground;
  Ref<Buckle> mCrosshair;
  Ref<BaseList> mRowWithKeys;

  FIELDS(VexaScreen, Carousels, CrosshairContainer, CarouselListParent, CarouselLists, ListItemTemplates,
         CarouselHiddenOnActivate, TimeToWaitBeforeChangingSelection, CarouselHideOffset, CrossHairOffset)
};
