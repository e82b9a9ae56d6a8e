// What is drawn into: a target or the screen, which part of it, and which places there have something new.
#pragma once

#include <vector>

#include "engine/draw/render_target.h"

class CurrentTarget {
 public:
  static RenderTarget* Get();  // null is the screen
  static void Set(RenderTarget* target);
  static const Asset<RenderTarget>& Screen();
  static void SetScreen(Asset<RenderTarget> screen);
  static const RenderTarget* GetOrScreen();  // null without a window
  static void Restore();                     // after other buffers were bound

  static void SetArea(int x, int y, int width, int height);  // in pixels
  static const Rect& Area();
  static std::vector<Rect> PartsToDraw(const Rect& pixels);  // of these, where something is new
  static void Clear(const Colour* colour);                   // null: only the depths

  // Calls it for each of those in the area.
  template <class T>
  static void InEachPart(const T& draw) {
    if (sParts.size() == 1) return draw();
    for (const Rect& part : sParts) {
      LimitTo(part);
      draw();
    }
  }

 private:
  static void LimitTo(const Rect& pixels);

  static inline std::vector<Rect> sParts;
};

// Draws into a target for as long as it lives.
class TargetScope {
 public:
  explicit TargetScope(RenderTarget* target) : mFormer(CurrentTarget::Get()) { CurrentTarget::Set(target); }
  ~TargetScope() { CurrentTarget::Set(mFormer); }
  TargetScope(const TargetScope&) = delete;
  TargetScope& operator=(const TargetScope&) = delete;

 private:
  RenderTarget* mFormer;
};
