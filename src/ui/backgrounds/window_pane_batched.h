// The framed panel behind popups, texts and lists: four corners, four edges and a centre, laid out for any
// size from its object's upper left corner. The edges are made of whole tiles.
//
//   pane->Width = text->Width() + 0.3f;
//   pane->Init();                        // laid out at once; otherwise it follows before it is drawn
#pragma once

#include <array>

#include "engine/object/component.h"

class Sprite;

class WindowPaneBatched : public Component {
 public:
  void Init();
  void Show() { Hide(false); }
  void Hide(bool hide = true);
  bool IsSeenAt(Vector3 place) const;  // in the world
  void ForceGeometryUpdate();          // takes its middle afresh, and lays it out

  float Width = 1, Height = 1;  // in UI units
  float Opacity = 1;
  bool OpacityAppliesOnlyToBackground = false;  // the frame then has that of its tint
  Colour FrameTint = Colours::White;
  bool CentrePane = false;  // grows and shrinks around its middle

 private:
  void OnStart() override { Init(); }
  void OnLateFrame() override { UpdateGeometry(); }
  void OnDraw(Camera&) override { UpdateGeometry(); }
  void MeasureFrame();
  void UpdateGeometry();
  void LayOut();
  void LayOutCentre(Vector2 position, Vector2 size);
  std::array<Sprite*, 8> Frame() const;

  Ref<Sprite> TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter,
      BottomRight;

  // ---- From the frame's pictures
  bool mIsMeasured = false;
  bool mFlip = false;  // the art of the upper left corner serves the others, too, mirrored
  Vector2 mFrameShift{0}, mCentreShift{0}, mCentreGrow{0};
  Vector2 mCornerClip{0};  // in pixels

  // ---- As it was laid out last
  Vector3 mPosition{0}, mMiddle{0};
  bool mIsPlaced = false;
  Vector2 mSize{0}, mScreen{0};

  FIELDS(Component, Width, Height, Opacity, OpacityAppliesOnlyToBackground, FrameTint, CentrePane, TopLeft,
         TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter, BottomRight)
};
