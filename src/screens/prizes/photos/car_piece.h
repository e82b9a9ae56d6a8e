// One cell of a prize car's photo. Where its neighbour is missing it carries a torn strip of that cell. Cells
// count from 0, column by column, the upper one first. Template: "Misc/CarPiece".
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Material;
class MeshRenderer;

class CarPiece : public Component {
 public:
  static constexpr int kColumns = 5, kRows = 2, kCount = kColumns * kRows;

  // Torn strips, as bits.
  enum Tear : unsigned {
    Left = 1,
    Right = 2,
    Top = 4,
    Bottom = 8,
    TopLeft = 16,
    TopRight = 32,
    BottomLeft = 64,
    BottomRight = 128,
    InnerCornerLowerLeft = 256,
    InnerCornerUpperRight = 512
  };
  // Those of a piece while the first `shown` lie there, and `arriving` more are on their way.
  static unsigned TearsOf(int piece, int shown, int arriving);
  static void ShowCell(Material& photo, int cell);

  Event<> Landed;

  void Setup(int id, const Asset<Texture>& carTexture);
  void SetSize(Vector2 size);
  void HidePiece(bool hide) { CarPart->SetActive(!hide); }
  bool IsHidden() const { return !CarPart->ActiveFlag(); }
  void ShowTears(unsigned tears);

  void AnimateUnlockedPiece();
  void Polish();

 private:
  void OnChanged() override;
  Routine FlyIn();

  Ref<SceneObject> CarPart;
  Ref<MeshRenderer> Shadow;
  float Alpha = 1, Flash = 0, Age = 1, Sheen = -1;  // its clips move them; the sheen crosses the whole photo

  std::vector<Ref<MeshRenderer>> mQuads;  // its own, then the strips in the order of their bits

  FIELDS(Component, CarPart, Shadow, Alpha, Flash, Age, Sheen)
};
