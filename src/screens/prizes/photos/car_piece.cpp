/*
 * Builds one cell of a prize car's photo from eleven quads: the cell itself, then ten torn strips
 * that show neighbouring cells through masks. Setup must come first, since it fills mQuads, which
 * ShowTears indexes by bit. TearsOf works out those bits from the counts of pieces alone.
 * OnChanged copies the animated fields to each quad's material, so that a piece and its strips
 * fade and age as one.
 */
#include "screens/prizes/photos/car_piece.h"

#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/mesh_renderer.h"
#include "ui/timelines/tween.h"

COMPONENT(CarPiece)

namespace {

struct Strip {
  const char* Name;
  int Column, Row;  // of the neighbour on which it lies, to the right and upwards
  const char* Mask;
  Vector2 Mirror;
};
// In the order of their bits. The masks are drawn for a piece that lies to their left, above them, or both.
const Strip kStrips[] = {{"PhotoTearLeft", -1, 0, "LeftRightTear", {-1, 1}},
                         {"PhotoTearRight", 1, 0, "LeftRightTear", {1, 1}},
                         {"PhotoTearTop", 0, 1, "TopBottomTear", {1, -1}},
                         {"PhotoTearBottom", 0, -1, "TopBottomTear", {1, 1}},
                         {"PhotoTearTopLeft", -1, 1, "OuterCornerTear", {-1, -1}},
                         {"PhotoTearTopRight", 1, 1, "OuterCornerTear", {1, -1}},
                         {"PhotoTearBottomLeft", -1, -1, "OuterCornerTear", {-1, 1}},
                         {"PhotoTearBottomRight", 1, -1, "OuterCornerTear", {1, 1}},
                         {"PhotoTearLeftInnerCornerLL", -1, 0, "InnerCornerTear", {-1, -1}},
                         {"PhotoTearRightInnerCornerUR", 1, 0, "InnerCornerTear", {1, 1}}};

}  // namespace

// ---- Torn edges

unsigned CarPiece::TearsOf(int piece, int shown, int arriving) {
  const bool hasArrived = piece < shown, isUpper = piece % 2 == 0, hasRight = piece < kCount - kRows;
  const auto isOld = [&](int other) { return other >= 0 && other < shown; };
  // A piece that lies there already counts only others that do, so its edges stay as they are
  // while new ones fly in. An arriving piece also counts those that come with it.
  const auto isThere = [&](int other) { return other < (hasArrived ? shown : shown + arriving); };
  if (!isThere(piece)) return 0;
  const bool isLast = !isThere(piece + 1);

  unsigned tears = 0;
  // With 3 shown and none arriving, piece 1 gets only the inner corner (512), as piece 2 lies
  // diagonally above it; piece 2 gets Right and BottomRight (130).
  if (hasRight && !isThere(piece + 2)) tears |= !isUpper && !isLast ? InnerCornerUpperRight : Right;
  if (isLast && piece == 0) tears |= Bottom;
  if (isLast && isUpper && hasRight) tears |= BottomRight;
  if (hasArrived) return tears;

  if (isOld(piece - 2)) tears |= isUpper && !isOld(piece - 1) ? InnerCornerLowerLeft : Left;
  if (isUpper) {
    if (isLast && isOld(piece - 1)) tears |= Bottom;
    if (isLast && isOld(piece - 2)) tears |= BottomLeft;
  } else {
    // With 3 shown and 1 arriving, piece 3 ends with Left, Right, Top, TopRight and TopLeft: 55.
    if (isLast && hasRight) tears |= isOld(piece - 1) ? Top | TopRight : Top;
    if (piece > 1 && isOld(piece - 1)) tears |= TopLeft;
  }
  return tears;
}

void CarPiece::ShowTears(unsigned tears) {
  // Bit n belongs to kStrips[n] and, as the piece's own quad comes first, to mQuads[n + 1].
  for (size_t strip = 0; strip < std::size(kStrips); ++strip)
    mQuads[strip + 1]->Owner()->SetActive((tears >> strip & 1) != 0);
}

// ---- Its picture

void CarPiece::ShowCell(Material& photo, int cell) {
  const Vector2 size = 1.0f / Vector2(kColumns, kRows);
  photo.SetTextureScale("_MainTex", size);
  // Offsets count from the bottom of the texture, so the row is turned round: cell 0 starts at (0,
  // 0.5), cell 3 at (0.2, 0).
  photo.SetTextureOffset("_MainTex", size * Vector2(cell / kRows, kRows - 1 - cell % kRows));
}

void CarPiece::Setup(int id, const Asset<Texture>& carTexture) {
  mQuads = {CarPart->Get<MeshRenderer>()};
  ShowCell(*mQuads[0]->OwnMaterial(), id);
  for (const Strip& strip : kStrips) {
    auto* object = new SceneObject(strip.Name, CarPart);
    object->SetLayer(CarPart->Layer());
    object->SetLocalPosition({strip.Column, strip.Row, -0.002f});
    MeshRenderer* quad = mQuads.emplace_back(object->Add<MeshRenderer>());
    quad->SetSharedMaterial(mQuads[0]->SharedMaterial());
    Material& look = *quad->OwnMaterial();
    // For cell 3 the top right strip shows 3 + 2 - 1 = 4. The clamp keeps the index valid for
    // strips beyond the ends of the photo, which TearsOf never asks for.
    ShowCell(look, std::clamp(id + strip.Column * kRows - strip.Row, 0, kCount - 1));
    look.SetTexture("_Mask", Texture::Load(std::string("Multiplayer/PrizePieceScreen/") + strip.Mask));
    look.SetTextureScale("_Mask", strip.Mirror);
    look.SetTextureOffset("_Mask", (1.0f - strip.Mirror) / 2.0f);
  }
  for (MeshRenderer* quad : mQuads) {
    quad->Shape = Mesh::UnitQuad();
    quad->OwnMaterial()->SetTexture("_PrizeCar", carTexture);
  }
  Shadow->Shape = Mesh::UnitQuad();
  OnChanged();
}

void CarPiece::SetSize(Vector2 size) {
  // Strips are children of CarPart and scale with it. FlyIn scales the owner instead, so neither
  // overwrites the other.
  CarPart->SetLocalScale({size, 1});
}

void CarPiece::OnChanged() {
  Shadow->Tint.A = Alpha;
  for (MeshRenderer* quad : mQuads) {
    Material& look = *quad->OwnMaterial();
    look.SetColour("_Tint", Colours::White.WithAlpha(Alpha));
    look.SetFloat("_Flash", Flash);
    look.SetFloat("_Age", Age);
    look.SetFloat("_Sheen", Sheen);
  }
}

// ---- Its moves

void CarPiece::AnimateUnlockedPiece() {
  HidePiece(false);
  AnimationUtils::PlayAnim(Get<Animation>(), "PrizeCarPhotoPiece_FadeIn");
  StartRoutine(FlyIn());
}

// The camera has no perspective, so what is nearer is made larger.
Routine CarPiece::FlyIn() {
  // The resting place is read here, so the piece must already lie in it when the flight starts.
  const Vector3 place = Owner()->LocalPosition(), from = place + Vector3(0.35f, 0, -0.75f);
  co_await Tween::Play(
      {{.Length = 0.75f, .Ease = Easing::ExpoIn, .Apply = Tween::Slide(Owner(), from, place)},
       {.Length = 0.75f, .Ease = Easing::ExpoIn, .Apply = Tween::Scale(Owner(), 1.6f, 1)}});
  Landed();
  AnimationUtils::PlayAnim(Get<Animation>(), "PrizeCarPhotoPiece_Flash");
}

void CarPiece::Polish() {
  AnimationUtils::PlayAnim(Get<Animation>(), "PrizeCarPhotoPiece_GoodAsNew");
}
