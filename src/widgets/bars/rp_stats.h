// The player's respect points, which take the place of his level while he races online.
#pragma once

#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"
#include "widgets/bars/counter.h"

class BigRankText;
class BubbleMessage;
class TextSprite;

class RPStats : public Component, public IPersistantUI {
 public:
  void Show(bool show) override;
  void OnScreenChanged(ScreenKey) override {}

  void RPLockedState(bool locked) { mCanUpdateRP = !locked; }
  void OverrideRP(int rp) { mOverrideRP = rp; }  // shown while it is locked; 0 for none
  void Reset(int rp) { mCount.CountTo(rp, mOverrideRP != 0); }
  void SetRP(int rp);  // only the text

  Vector3 GetPointsTextCentre() const;
  void SetRankTextYOffset(float offset);

  bool DisplayRespectBubble();  // false while it is hidden, or has one
  void KillRespectBubble();

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override { KillRespectBubble(); }
  void Place();

  Ref<BigRankText> RankText;
  Ref<TextSprite> SeasonText;
  Ref<SceneObject> Offset;

  Counter mCount;
  int mOverrideRP = 0;
  bool mCanUpdateRP = true;
  float mRankTextY = 0;
  Ref<BubbleMessage> mBubble;

  FIELDS(Component, RankText, SeasonText, Offset)
};
