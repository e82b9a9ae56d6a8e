/*
 * Builds a mesh from flat grids and works out its perspective on the CPU. SetGrids keeps the
 * unturned points in mPoints, and UpdateFakeRotation starts from these each time, so turns don't
 * add up. The grids must therefore be set before the first turn.
 */
#include "screens/prizes/cards/projected_card.h"

#include "engine/draw/mesh_renderer.h"
#include "profile/player_profile.h"
#include "screens/prizes/photos/car_piece.h"

void ProjectedCard::SetGrids(const std::vector<Grid>& grids) {
  MeshData mesh;
  for (size_t part = 0; part < grids.size(); ++part) {
    const auto [size, z, columns, rows] = grids[part];
    for (uint32_t row = 0; row < rows; ++row)
      for (uint32_t column = 0; column < columns; ++column) {
        const auto here = static_cast<uint32_t>(mesh.Positions.size());
        // Columns and rows count points, not cells, and must be at least 2: three columns give 0,
        // 0.5 and 1.
        const Vector2 uv = mesh.Uv.emplace_back(Vector2(column, row) / Vector2(columns - 1, rows - 1));
        mesh.Positions.emplace_back((uv - 0.5f) * size, z);
        if (row + 1 == rows || column + 1 == columns) continue;
        mesh.AddTriangle(here, here + columns, here + 1, part);
        mesh.AddTriangle(here + columns, here + columns + 1, here + 1, part);
      }
  }
  mPoints = mesh.Positions;
  Get<MeshRenderer>()->OwnMesh()->SetData(std::move(mesh));
}

void ProjectedCard::UpdateFakeRotation() {
  const Quaternion turn = FromEuler(WorldRotation) * FromEuler(LocalRotation);
  std::vector<Vector3>& drawn = Get<MeshRenderer>()->OwnMesh()->Change().Positions;
  for (size_t i = 0; i < mPoints.size(); ++i) {
    // One unit of distance is added before dividing. With F at 1, depth 0 keeps its size, and a
    // point 0.1 nearer grows to 1 / 0.9, about 1.11 times.
    const Vector3 point = turn * mPoints[i] + Vector3(0, 0, 1);
    drawn[i] = {Vector2(point) * F / point.z * Scale + Offset, point.z};
  }
}

Material& ProjectedCard::Look(size_t index) const {
  return *Get<MeshRenderer>()->OwnMaterial(index);
}

void ProjectedCard::SetAlpha(float alpha) {
  Get<MeshRenderer>()->Tint.A = alpha;
}

int ProjectedCard::ShowNextPiece(Material& carSprite, const std::string& carDBKey) {
  const int won = static_cast<int>(Player().GetPiecesOfMultiplayerCarWon(carDBKey).size());
  // With 3 pieces won it shows cell 3 and returns 4; with all won it stays on the last cell.
  const int piece = std::min(won, CarPiece::kCount - 1);
  CarPiece::ShowCell(carSprite, piece);
  carSprite.SetColour("_Tint", Colours::White);
  return piece + 1;
}
