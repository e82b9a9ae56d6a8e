// The pictures on the dealer's tiles. Each is taken once, of the restored car, and comes from the cache ever after.
// Taking one costs a frame, so that is done only when the screen says that nothing moves.
#pragma once

#include <memory>

#include "engine/object/component.h"
#include "ui/lists/i_texture_provider.h"

class CarInfo;

class CarIcons : public Component {
 public:
  std::unique_ptr<ITextureProvider> Provide(const CarInfo& car);  // in the order of the tiles
  void TakeNext(int chosenTile);                                  // the nearest that is missing

 private:
  struct Icon;
  class Provider;

  std::vector<std::shared_ptr<Icon>> mIcons;
  bool mIsTaking = false;

  FIELDS(Component)
};
