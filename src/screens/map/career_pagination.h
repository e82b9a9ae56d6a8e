// The dots that tell which tier the map shows. They come and go one after the other.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;

class CareerPagination : public Component {
 public:
  CLASS_ENUM(eState, Invisible, Visible, AnimateIn, AnimateOut)

  void SetPage(int page);  // -1 for none
  int CurrentPage() const { return mCurrentPage; }
  void AnimateIn() { mState = eState::AnimateIn; }
  void AnimateOut() { mState = eState::AnimateOut; }
  eState State() const { return mState; }

 private:
  void OnStart() override;
  void OnFrame() override;
  bool SetAlpha(bool isIn);  // true once all dots are through

  std::vector<Ref<Sprite>> Pages;

  int mCurrentPage = 0;
  eState mState = eState::Invisible;
  float mAlpha = 0;  // of the first dot, and not clamped

  FIELDS(Component, Pages)
};
