// The common tile of menus.
#pragma once

#include "ui/list_item.h"

class GenericListItem : public ListItem {
 public:
  virtual void SetWidth(float /*width*/) {}
};
