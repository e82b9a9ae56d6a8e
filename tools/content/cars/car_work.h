// The right half of a car while it is made: its skin is cut open, piece by piece, and the openings are filled.
#pragma once

#include "content/cars/car_maths.h"
#include "content/cars/car_model.h"
#include "content/mesh_making.h"

// Surfaces that are no paint share one picture, pictures/Cars/Details.svg. Its lowest quarter holds these; the
// others hold grilles, 1.2 metres wide. Shade is for what lies in the dark under the car.
enum class Swatch { Black, Gloss, Chrome, Dark, Steel, White, Shade, Count = 8 };
constexpr float kSwatchHeight = 0.25f;

struct CarWork {
  using Corner = Shell::Corner;

  CarSkin Skin;
  CarDetail Detail;
  const CarShape& Shape = Skin.Shape;
  Shell& Surface = Skin.Surface;
  Shell::Piece Body{}, Cabin{};  // what is left of them, to be painted
  CarModel Model{};

  bool IsFine() const { return Detail == CarDetail::Fine; }
  int Segments(int fine) const { return std::max(8, fine >> static_cast<int>(Detail)); }
  Swatch Trim() const { return Shape.Chrome > 0 ? Swatch::Chrome : Swatch::Gloss; }

  // Takes out what lies inside, with an outline as smooth as the detail allows. What is narrower than two triangles
  // would fall between their corners, so its width makes them smaller.
  Shell::Piece Cut(Shell::Piece& from, const Shell::Field& field, Shell::Edges* rim = nullptr,
                   float width = 1) {
    const float length = IsFine() ? 0.022f : 0.07f, tolerance = IsFine() ? 0.002f : 0.012f;
    const float share = Clamp(width / 2, 0.01f, length) / length;
    if (Detail != CarDetail::Outline) Surface.Refine(from, field, length * share, tolerance * share);
    return Surface.Cut(from, field, rim);
  }
  MeshData Sunk(const Shell::Piece& piece, float depth) const {
    return Surface.Draw(piece, [=](const Corner& at) { return at.Normal * -depth; });
  }

  void AddPaint(const MeshData& mesh) { Model.Body.Add(mesh); }
  void Add(MeshData mesh, Swatch swatch) {
    const float across = (static_cast<float>(swatch) + 0.5f) / static_cast<float>(Swatch::Count);
    Model.Details.Add(WithUv(std::move(mesh), {across, kSwatchHeight / 2}));
  }
  void AddLamp(MeshData mesh, Colour colour) { Model.Lamps.Add(Coloured(std::move(mesh), colour)); }
  void AddGlass(MeshData mesh, float tint) { Model.Glass.Add(Coloured(std::move(mesh), {1, 1, 1, tint})); }
  void AddInside(MeshData mesh, Colour colour) {
    Model.Interior.Add(Coloured(std::move(mesh), colour.WithAlpha(0)));
  }
};

// The steps, each in a file of its own.
void CutFaces(CarWork& work);
void CutCabin(CarWork& work);
void AddMountedParts(CarWork& work);
void FurnishCabin(CarWork& work);  // the right half
void AddDriver(CarWork& work);     // with his wheel, once both halves are there
CarModel::Wheel MakeWheel(const CarWork& work, float width);
