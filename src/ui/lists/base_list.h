// A row of items that a screen fills: set the width of an item if need be, add every item, choose the selected one, and
// call MarkAllItemsAdded.
#pragma once

#include "ui/controls/base_runtime_control.h"

class ListItem;

class BaseList : public BaseRuntimeControl {
 public:
  Event<ListItem*> OnItemPressedEvent;
  Event<> AllItemsAdded;

  float DesiredMenuItemWidth = 0.9f;  // negative: a fifth of the screen
  float Height = 0.61f;
  bool FollowsKeys = true;  // arrows and the wheel choose an item, and Enter presses it

  float ItemWidth() const;  // worked out when it is first asked for
  int NumItems() const { return static_cast<int>(items.size()); }
  int MaxIndex() const { return NumItems() - 1; }
  ListItem* GetItem(int index) const { return items.at(static_cast<size_t>(index)); }

  virtual ListItem* SelectedItem() const = 0;  // null without one
  virtual bool AcceptsInput() const;           // it is neither disabled nor hidden

  virtual void AddItem(ListItem* item);     // the list owns it from now on
  virtual void RemoveItem(ListItem* item);  // back to the UI cache
  virtual void Clear();
  virtual void MarkAllItemsAdded();  // lays them out in the same call
  void DisableAllItems();
  void EnableAllItems();

  Vector2 Size() const override;
  void OnActivate() override;
  void OnDeactivate() override;
  void AdjustToBe(State state) override;

 protected:
  void OnFrame() override;
  void OnFixedStep() override {}
  void StepTo(int direction);  // for keys and the wheel
  virtual void ChooseNext(int direction) = 0;
  virtual void FitToScreen();  // the window has another size: items that are a part of it wide follow
  // What a list does with a tap of one of its items.
  virtual void OnClickItem(ListItem* item) = 0;

  std::vector<Ref<ListItem>> items;
  mutable float mCachedWidth = -1;

  FIELDS(BaseRuntimeControl, DesiredMenuItemWidth, Height, FollowsKeys)
};
