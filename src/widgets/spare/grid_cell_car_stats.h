// More of what grid_cells.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "widgets/tiles/grid_cells.h"

// "Name_2_450" shows the name beside a badge of the third tier that reads 450; a negative index has no badge.
class GridCellCarStats : public GridCellBase {
 public:
  void SetWidth(float width) override;
  void SetText(const std::string& text) override;

 private:
  Ref<TemplatePlaceholder> Stats;

  FIELDS(GridCellBase, Stats)
};
