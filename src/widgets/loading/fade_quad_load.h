// The black cover of the loading overlay, on a sprite. It fades also while the game's time stands still.
#pragma once

#include "engine/object/component.h"

class FadeQuadLoad : public Component {
 public:
  bool IsFading() const { return mFading && Owner()->IsActive(); }
  void StartFade(float duration);  // from opaque to clear
  void EndFade();
  void Reset();  // opaque and shown
  void Opaque() { SetOpacity(1); }
  void SetOpacity(float opacity);

 private:
  void OnFrame() override;
  void Set(bool shown);

  bool mFading = false;
  float mFadeDuration = 0, mFadeTime = 0;

  FIELDS(Component)
};
