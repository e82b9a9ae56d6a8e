/*
 * Builds a table of cells from templates and lays it out around the middle of its object.
 * BuildCells must come before PlaceCells, since the heights are read from the finished cells in
 * mRows. The first cell of a row sets the height for the whole row.
 */
#include "widgets/tiles/grid.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "widgets/tiles/grid_cells.h"

COMPONENT(Grid)

void Grid::OnCreate() {
  // With fewer than two columns or rows nothing is built: GetCell then gives null and TotalHeight
  // -1.
  if (NumColumns < 2 || CellTemplateForRow.size() < 2) return;
  BuildCells();
  PlaceCells();
}

Ref<GridCellBase> Grid::GetCell(int column, int row) const {
  if (row < 0 || row >= static_cast<int>(mRows.size()) || column < 0 || column >= NumColumns) return nullptr;
  return mRows[static_cast<size_t>(row)][static_cast<size_t>(column)];
}

// An even number of pixels, so that the middle of a cell is on one.
float Grid::CellWidth() const {
  // Rounded down to a multiple of 0.02: a width of 4 in three columns gives 1.3333, less 0.0133,
  // so 1.32. The table is then 3.96 wide, a little less than desired.
  const float share = DesiredTotalWidth / static_cast<float>(NumColumns);
  return SceneObjectHelper::To2DP(share - std::fmod(share, 0.02f));
}

float Grid::TotalHeight() const {
  float height = 0;
  for (const auto& row : mRows) height += row[0]->Height;
  return mRows.empty() ? -1 : height;
}

void Grid::BuildCells() {
  for (const Asset<Template>& usual : CellTemplateForRow) {
    const int row = static_cast<int>(mRows.size());
    mRows.emplace_back();
    for (int column = 0; column < NumColumns; ++column) {
      // The first exception for this place wins over the row's usual template.
      const auto other = std::ranges::find_if(
          Exceptions, [&](const Exception& e) { return e.Column == column && e.Row == row; });
      SceneObject* cell = (other == Exceptions.end() ? usual : other->Cell)->Build(Owner());
      cell->SetName(Format("Nice Grid Cell[{0},{1}]", column, row));
      mRows.back().push_back(cell->Get<GridCellBase>());
    }
  }
}

void Grid::PlaceCells() {
  constexpr float kLine = 0.01f;
  const float width = CellWidth(), left = -TotalWidth() / 2;
  // Works down from the upper edge: rows of 0.3 and 0.5 put it at 0.4, then 0.1, then -0.4.
  float top = TotalHeight() / 2;
  if (ShowLines) AddLine({0, top}, {TotalWidth(), kLine});
  for (const auto& row : mRows) {
    float x = left + width / 2;
    for (const Ref<GridCellBase>& cell : row) {
      cell->SetWidth(width);
      // The exchange hands out the old x and moves on by one cell: two cells of width 2 stand at
      // -1 and 1.
      cell->Owner()->SetLocalPosition(std::exchange(x, x + width), top - row[0]->Height / 2, 0);
    }
    top -= row[0]->Height;
    if (ShowLines) AddLine({0, top}, {TotalWidth(), kLine});
  }
  // One line more than there are columns, to close the right side.
  for (int column = 0; ShowLines && column <= NumColumns; ++column)
    AddLine({left + static_cast<float>(column) * width, 0}, {kLine, TotalHeight()});
}

void Grid::AddLine(Vector2 middle, Vector2 size) {
  auto* object = new SceneObject("line sprite", Owner());
  object->SetLayerOfAll("GUI");
  object->SetLocalPosition({middle, -0.1f});
  Sprite* line = object->Add<Sprite>();
  if (LineMaterial) line->Materials = {LineMaterial};
  line->Tint = LineColour;
  line->SetSize(size.x, size.y);
}
