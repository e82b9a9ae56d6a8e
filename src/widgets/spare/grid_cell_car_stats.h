// A cell of a grid that shows a car's tier and index.
// Would be used by a grid with a column of cars.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "widgets/tiles/grid_cells.h"

class GridCellCarStats : public GridCellBase {
 public:
  void SetWidth(float width) override;
  void SetText(const std::string& text) override;

 private:
  Ref<TemplatePlaceholder> Stats;

  FIELDS(GridCellBase, Stats)
};
