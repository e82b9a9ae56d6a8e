/*
 * Gathers the pictures of an opponent's card and decides on each late frame which of its faces is
 * seen. Background, profile picture and car may arrive in any order; the setter that completes
 * them asks Creator for the front. UpdateTexture then chooses by the card's type, the reveal and
 * the side turned to the camera, so SetCamera must come before MakeVisible.
 */
#include "screens/online/opponents/opponent_card.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/kit/sprite.h"
#include "online/replays/player_info.h"
#include "screens/online/opponents/opponent_card_creator.h"
#include "widgets/pictures/avatar_picture.h"

COMPONENT(OpponentCard)

static constexpr Vector3 kFaceDown{0, -180, 0};

void OpponentCard::SetNumber(int number) {
  mNumber = number;
  Owner()->SetName(Format("Opponent Card {0}", number));
}

bool OpponentCard::ShowsWhoItIs() const {
  return Type == OpponentCardType::Normal || (Type == OpponentCardType::MysteryRacerWithReveal && Revealed);
}

// ---- Its pictures

void OpponentCard::SetBackground(Asset<Texture> picture) {
  Background = std::move(picture);
  AskForFrontWhenComplete();
}

void OpponentCard::SetProfilePicture(Asset<Texture> picture) {
  ProfilePicture = std::move(picture);
  // Ends the polling in OnLateFrame.
  mWantsProfilePicture = false;
  AskForFrontWhenComplete();
}

void OpponentCard::SetCarSnapshot(Asset<Texture> picture) {
  CarSnapshot = std::move(picture);
  // Noted even if the picture is empty, so that a missing snapshot doesn't hold up the front.
  mHasHeardOfCar = true;
  AskForFrontWhenComplete();
}

void OpponentCard::AskForFrontWhenComplete() {
  if (Background && ProfilePicture && mHasHeardOfCar) Creator->UpdateCard(this);
}

void OpponentCard::FetchProfilePicture() {
  mWantsProfilePicture = true;
  ProfilePictureLoader->SetAvatarPictureToPreferredAvatar(PlayerInfo, false);
}

// A normal card needs only its front, a mystery racer only the mystery picture, and one with a
// reveal needs both.
bool OpponentCard::IsFinished() const {
  return (Type == OpponentCardType::MysteryRacer || FrontTexture) &&
         (Type == OpponentCardType::Normal || MysteryRacerTexture);
}

// Fills the gaps with substitutes, so that a card whose pictures fail to come can still be shown.
void OpponentCard::ForceReady() {
  if (!FrontTexture) FrontTexture = Background ? Background : Texture::Named("white");
  if (!MysteryRacerTexture) MysteryRacerTexture = BackTexture;
}

void OpponentCard::OnLateFrame() {
  UpdateTexture();
  if (!mWantsProfilePicture) return;
  if (const Asset<Texture> avatar = ProfilePictureLoader->AvatarTexture()) SetProfilePicture(avatar);
}

// ---- How it is seen

void OpponentCard::SetCamera(Camera* camera) {
  mCamera = camera;
}

void OpponentCard::SetSize(float width, float height) {
  mSize = {width, height};
  CardSprite->SetSize(width, height);
}

float OpponentCard::AspectRatio() const {
  return static_cast<float>(BackTexture->Width()) / static_cast<float>(BackTexture->Height());
}

Rect OpponentCard::ProfileTrigger() const {
  const Rect& part = ProfileTriggerPlacement;
  // The placement is in shares of the card from its top left corner; the result is measured from
  // the middle, with y upwards. On a card of 2 by 3, a part at 0, 0 of 0.5 by 0.2 gives x -1, y
  // 0.9, width 1 and height 0.6.
  return {(part.X - 0.5f) * mSize.x, (0.5f - part.Y - part.Height) * mSize.y, part.Width * mSize.x,
          part.Height * mSize.y};
}

void OpponentCard::MakeVisible(bool faceUp) {
  // Only the first call sets the rotation, so later ones don't disturb a card that is turning.
  if (std::exchange(mIsVisible, true)) return;
  Owner()->SetLocalEuler(faceUp ? Vector3(0) : kFaceDown);
  CardSprite->SetShown(true);
}

void OpponentCard::SetupForMysteryRacerReveal() {
  if (Type != OpponentCardType::MysteryRacerWithReveal) return;
  // From now on the mystery picture is on the reverse and the true front on the face, so turning
  // the card over reveals the racer.
  Owner()->SetLocalEuler(kFaceDown);
  mIsRevealing = true;
}

bool OpponentCard::FrontVisible() const {
  // The front is seen when the card's forward direction points away from the camera.
  return glm::dot(Owner()->Forward(), Owner()->Position() - mCamera->Owner()->Position()) > 0;
}

void OpponentCard::SetDisabled(bool disabled) {
  mIsDisabled = disabled;
}

void OpponentCard::SetAlpha(float alpha) {
  CardSprite->Tint.A = alpha;
}

void OpponentCard::UpdateTexture() {
  if (!mIsVisible) return;
  const bool isFront = FrontVisible();
  if (isFront)
    mShown = Type == OpponentCardType::Normal || mIsRevealing ? FrontTexture : MysteryRacerTexture;
  else
    mShown = mIsRevealing ? MysteryRacerTexture : BackTexture;
  CardSprite->Picture = mShown;
  CardSprite->SetWidth(isFront ? mSize.x : -mSize.x);  // so that what is seen from behind isn't mirrored
  CardSprite->OwnMaterial()->SetColour("_Tint", TintOfFace());
}

// The front catches the light while it turns.
Colour OpponentCard::TintOfFace() const {
  if (mShown != FrontTexture) return Colours::Clear;
  if (mIsDisabled) return DisabledTint;
  // The glare is 0 at -180 and -90 degrees, peaks at -45 and is gone again at 0, when the card
  // lies face up. Negative values in the first half of the turn are clamped to 0.
  const float glare = -std::sin(glm::radians(2 * Owner()->LocalEuler().y));
  return Colours::White.WithAlpha(Clamp01(glare * RotationWhiteout));
}

// ---- Presses

void OpponentCard::OnProfileButtonPress() {
  if (!mIsDisabled) OnProfileTapped();
}

void OpponentCard::OnCardButtonPress() {
  if (!mIsDisabled) OnCardTapped();
}
