// The right half of a car's skin, before anything is cut out of it. Every place knows where it lies between
// the lines of the cage, and in the picture of the paint.
#pragma once

#include "content/car_cage.h"
#include "content/shell.h"

class CarSkin {
 public:
  using Corner = Shell::Corner;

  CarSkin(const CarShape& shape, int steps);

  Shell Surface;
  Shell::Piece All;

  const CarShape& Shape() const { return mShape; }
  float Nose() const { return mShape.Wheelbase / 2 + mShape.FrontOverhang; }  // z of the two ends
  float Tail() const { return Nose() - mShape.Length; }
  float ArchRadius() const { return mShape.WheelRadius + mShape.ArchGap; }

  // Which line of the cage runs there, counted from the bottom; on the top, the last.
  static float LineOf(const Corner& at);
  float LineHeight(int line, float z) const;  // of the side
  // How far a place on the top lies inside of the roof's edge, and how far behind a station along the middle.
  float FromRail(const Corner& at) const;
  float Behind(const Corner& at, int station) const;
  const Corner& Nearest(int patch, Vector3 place) const;

 private:
  struct Grid {
    uint32_t First;
    int Columns, Rows, Steps;
  };
  const Corner& At(int patch, int column, int row) const {
    const Grid& grid = mGrids[static_cast<size_t>(patch)];
    return Surface.Corners[grid.First + static_cast<uint32_t>(row * (grid.Columns + 1) + column)];
  }
  void AddFlares(SmoothSurface& surface) const;
  void AddPatch(const SmoothSurface& surface, int patch);
  void MeasureUv(int patch);
  void LayOut();

  const CarShape& mShape;
  std::array<Grid, 4> mGrids{};
};
