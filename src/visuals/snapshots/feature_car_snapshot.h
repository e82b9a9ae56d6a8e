// The picture of the car that is featured.
//
// STAND-IN: no picture is made.
#pragma once

class FeatureCarSnapshot {
 public:
  static void Generate() {}  // in the background, when there is none yet
};
