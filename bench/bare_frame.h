// What whole frames are compared with: 80,000 plainly lit triangles that cover the picture, drawn and finished.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>

#include "engine/draw/mesh.h"
#include "engine/draw/render_target.h"
#include "engine/draw/shading/material.h"

// Needs a window. It takes no notice of the scene, so it can take turns with a running game.
class BareFrame {
 public:
  BareFrame();
  void Draw() const;

 private:
  Mesh mSheet;
  Material mLook;
  Asset<RenderTarget> mTarget;  // as large as the window, and without samples whatever the quality
};

// Runs a benchmark that is registered with UseManualTime. A bare frame is drawn between any two of its frames, so
// that the comparison holds on a busy machine, too. "x bare" compares the medians by the clock, and the label says
// whether that is within the bound; "x bare alone" compares what they would take on a machine that does nothing else.
void CompareWithBareFrame(benchmark::State& state, double bound, const std::function<void()>& runFrame);
