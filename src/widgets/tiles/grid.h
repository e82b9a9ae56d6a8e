// A table of cells: a template for each row, columns of one width, centred on its object.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"
#include "engine/object/template.h"

class GridCellBase;

class Grid : public Component {
 public:
  // Another template for one cell.
  struct Exception {
    int Column = 0, Row = 0;
    Asset<Template> Cell;
    RECORD(Column, Row, Cell)
  };

  Ref<GridCellBase> GetCell(int column, int row) const;  // null beyond the table
  float TotalWidth() const { return CellWidth() * static_cast<float>(NumColumns); }
  float TotalHeight() const;  // -1 without cells

 private:
  void OnCreate() override;
  float CellWidth() const;
  void BuildCells();
  void PlaceCells();
  void AddLine(Vector2 middle, Vector2 size);

  int NumColumns = 2;
  std::vector<Asset<Template>> CellTemplateForRow;
  std::vector<Exception> Exceptions;
  float DesiredTotalWidth = 4;
  bool ShowLines = false;
  Asset<Material> LineMaterial;
  Colour LineColour = Colours::White;

  std::vector<std::vector<Ref<GridCellBase>>> mRows;

  FIELDS(Component, NumColumns, CellTemplateForRow, Exceptions, DesiredTotalWidth, ShowLines, LineMaterial,
         LineColour)
};
