// One card of the list of opponents: a picture with two sides. It draws none of them itself: it is given them, shows
// the one that faces the camera, and tells its creator when all that belongs on its front has arrived.
#pragma once

#include <memory>

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class AvatarPicture;
class Camera;
class OpponentCardCreator;
class PlayerInfo;
class Sprite;

// The mystery racer is hidden for good, or until the card is turned over.
ENUM(OpponentCardType, Normal, MysteryRacer, MysteryRacerWithReveal)

class OpponentCard : public Component {
 public:
  // ---- Who it is; the creator says so
  Ref<OpponentCardCreator> Creator;
  OpponentCardType Type = OpponentCardType::Normal;
  std::shared_ptr<::PlayerInfo> PlayerInfo;
  std::string Hash;  // names its file in the cache
  int Number() const { return mNumber; }
  void SetNumber(int number);  // of the opponent, in the list
  bool Revealed = false;
  bool ShowsWhoItIs() const;

  // ---- Its pictures, which come in any order
  void SetFrontTexture(Asset<Texture> picture) { FrontTexture = std::move(picture); }
  void SetMysteryRacerTexture(Asset<Texture> picture) { MysteryRacerTexture = std::move(picture); }
  void SetBackground(Asset<Texture> picture);
  void SetProfilePicture(Asset<Texture> picture);
  void SetCarSnapshot(Asset<Texture> picture);  // none when the car can't be had
  void FetchProfilePicture();
  bool IsFinished() const;
  void ForceReady();  // with what there is
  void Cleanup() { Background = ProfilePicture = CarSnapshot = nullptr; }

  Asset<Texture> FrontTexture, MysteryRacerTexture;
  Asset<Texture> Background, ProfilePicture, CarSnapshot;  // what the front is made of

  // ---- How it is seen
  void SetCamera(Camera* camera);
  void SetSize(float width, float height);
  Vector2 Size() const { return mSize; }
  float AspectRatio() const;
  Rect ProfileTrigger() const;    // in its own space
  void MakeVisible(bool faceUp);  // only the first time
  void SetupForMysteryRacerReveal();
  bool FrontVisible() const;
  const Texture* ShownTexture() const { return mShown.Get(); }
  void SetDisabled(bool disabled);  // he is beaten
  void SetAlpha(float alpha);

  // ---- Presses, which a disabled card ignores
  Event<> OnProfileTapped, OnCardTapped;
  void OnProfileButtonPress();
  void OnCardButtonPress();

 private:
  void OnLateFrame() override;
  void AskForFrontWhenComplete();
  void UpdateTexture();
  Colour TintOfFace() const;

  Ref<Sprite> CardSprite;
  Asset<Texture> BackTexture;
  Ref<AvatarPicture> ProfilePictureLoader;
  Rect ProfileTriggerPlacement{0, 0, 1, 1};  // parts of the card, from its upper left corner
  Colour DisabledTint{0, 0, 0, 0.8f};
  float RotationWhiteout = 0.5f;

  int mNumber = 0;
  Vector2 mSize{1};
  Ref<Camera> mCamera;
  Asset<Texture> mShown;
  bool mIsVisible = false, mIsRevealing = false, mIsDisabled = false;
  bool mWantsProfilePicture = false, mHasHeardOfCar = false;

  FIELDS(Component, CardSprite, BackTexture, ProfilePictureLoader, ProfileTriggerPlacement, DisabledTint,
         RotationWhiteout)
  METHODS(Component, OnProfileButtonPress, OnCardButtonPress)
};
