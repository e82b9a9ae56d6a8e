/*
 * Builds a character's card out of sprites: a frame that fits the Width and Height, a black
 * middle, a name plate and the portrait. LoadPortrait lists the pieces in a table and creates them
 * all under mPieces, so that UnloadProtrait can remove them together. The name's own sprite is not
 * among them, and is only given its text and place.
 */
#include "widgets/pictures/general_profile_card.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(GeneralProfileCard)

// Places count from the card's upper left corner. A piece of negative size is mirrored, and reaches back from
// its place.
void GeneralProfileCard::LoadPortrait(const Asset<Texture>& portrait, const std::string& name) {
  constexpr float kFrame = 0.16f;
  // The old pieces go first, because mPieces is about to point to the new ones.
  UnloadProtrait();
  mPieces = new SceneObject("Center", Owner());
  // Moves the origin from the card's centre to its upper left corner, by -0.95 and 1.05 at the
  // default size.
  mPieces->SetLocalPosition(-Width / 2, Height / 2, 0);
  SceneObjectHelper::MakeLocalPositionPixelPerfect(mPieces);

  // At the default 1.9 by 2.1 this gives 1.58 across, 1.78 down and -1.94 for the plate's upper
  // edge, where the portrait stands. The portrait must not be null, as its pixel size is read
  // below.
  const float across = Width - 2 * kFrame, down = Height - 2 * kFrame, plate = kFrame - Height;
  const struct {
    const char* Name;
    const Asset<Texture>& Picture;
    Vector2 Size;
    Vector3 Place;
    AnchorPoint Anchor = AnchorPoint::UpperLeft;
  } pieces[] = {
      {"topLeft", textureTopLeft, {kFrame, kFrame}, {0, 0, 0.1f}},
      {"topRight", textureTopLeft, {-kFrame, kFrame}, {Width, 0, 0.1f}},
      {"bottomLeft", textureTopLeft, {kFrame, -kFrame}, {0, -Height, 0.1f}},
      {"bottomRight", textureTopLeft, {-kFrame, -kFrame}, {Width, -Height, 0.1f}},
      {"top", textureTop, {across, kFrame}, {kFrame, 0, 0.1f}},
      {"bottom", textureTop, {across, -kFrame}, {kFrame, -Height, 0.1f}},
      {"left", textureLeft, {kFrame, down}, {0, -kFrame, 0.1f}},
      {"right", textureLeft, {-kFrame, down}, {Width, -kFrame, 0.1f}},
      {"mainBlack", textureBlack, {across, down}, {kFrame, -kFrame, 0.1f}},
      {"nameBlack", textureBlack, {Width - 0.28f, kFrame - 0.02f}, {kFrame - 0.02f, plate, 0.08f}},
      {"greyLine", textureGrey, {Width - 0.02f, 0.02f}, {0.01f, plate + 0.02f, -0.02f}},
      {"Portrait",
       portrait,
       Vector2(portrait->Width(), portrait->Height()) / kPixelsPerUnit,
       {Width / 2, plate, 0.04f},
       AnchorPoint::LowerCentre},
  };
  for (const auto& piece : pieces) {
    auto* object = new SceneObject(piece.Name, mPieces);
    object->SetLocalPosition(piece.Place);
    Sprite* sprite = object->Add<Sprite>();
    sprite->Picture = piece.Picture;
    sprite->Anchor = piece.Anchor;
    sprite->SetSize(piece.Size.x, piece.Size.y);
  }
  mPieces->SetLayerOfAll(Owner()->Layer());
  Name->Text = name;
  // Counted from the middle, not the corner: -0.97 by default, half a frame's width above the
  // lower edge at -1.05.
  Name->Owner()->SetLocalPosition(0, (kFrame - Height) / 2, 0.07f);
}

void GeneralProfileCard::UnloadProtrait() {
  Destroy(mPieces);
}
