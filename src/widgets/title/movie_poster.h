// The large picture of the splash and home screens: strips with two faces each, which turn over one after
// another (movie_poster_piece.h). It is drawn 5.12 by 3.84 units large, and fits itself to the screen.
#pragma once

#include "engine/object/component.h"

class MoviePoster : public Component {
 public:
  static inline bool Silent = true;  // until the title has been shown

  void AdjustPosition();  // down a little on screens wider than 4:3

 private:
  void OnCreate() override;
  void SetScale();
};
