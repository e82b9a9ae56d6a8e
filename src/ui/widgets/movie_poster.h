// The large picture of the home screen, whose strips turn over one after another.
#pragma once

class MoviePoster {
 public:
  static inline bool Silent = true;  // until the title has been shown
};
