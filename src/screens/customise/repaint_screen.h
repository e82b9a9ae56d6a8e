// What the shops for paint and for liveries share: the car in the garage is painted anew once the player has
// settled on a choice, one coat at a time, and the way back waits until the last one is dry.
#pragma once

#include <optional>

#include "ui/stack/vexa_carousel_screen.h"

class CarVisuals;
class ShareCarButton;

class RepaintScreen : public VexaCarouselScreen {
 public:
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  HorizontalList* ColourList() const;  // the last row

 protected:
  virtual void OnSettled() = 0;  // the rows have come to rest after a change by the player
  virtual void OnBackup() = 0;   // he wants to go, and nothing is under way
  virtual bool IsBusy() const;

  static Ref<CarVisuals> GarageCar();  // null until it is there
  // Replaces a coat that hasn't been begun. It is dropped when there is no car.
  void RequestBake(SceneObject* livery, Callback<> done);
  void Leave() { VexaCarouselScreen::RequestBackup(); }

  void SelectedItemChanged(ListItem* item) override;
  void Update() override;

  Ref<ShareCarButton> Sharing;
  bool mIgnoreSelection = false;  // while the screen itself changes the rows
  bool mBackupRequested = false;

 private:
  struct Bake {
    Ref<SceneObject> Livery;
    Callback<> Done;
  };

  void UpdateSettling();
  void UpdateNextBake();
  static void RenewCarPicture();

  float mIdleTimer = 0;
  std::optional<Bake> mNextBake;
  bool mIsBaking = false;

  FIELDS(VexaCarouselScreen, Sharing)
};
