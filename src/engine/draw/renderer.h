// What can be seen. It registers once; while it is idle or out of sight it costs a test of its bounds.
//
// Three switches that don't touch each other: the object's (SetActive), the component's (SetEnabled, which
// also stops its hooks), and SetShown, which only hides it.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class DrawList;

class Renderer : public Component {
 public:
  bool IsShown() const { return Shown; }
  void SetShown(bool shown) { Shown = shown; }

  Asset<Material> SharedMaterial(size_t index = 0) const;
  void SetSharedMaterial(Asset<Material> material, size_t index = 0);
  // A copy that belongs to this renderer alone, made the first time.
  Material* OwnMaterial(size_t index = 0);

  virtual Bounds LocalBounds() const = 0;
  const Bounds& WorldBounds() const;

  bool Shown = true;
  std::vector<Asset<Material>> Materials;
  int Order = 0;  // among what has the same queue: higher ones are drawn later, whatever their depth

 protected:
  Renderer() = default;
  void ShapeChanged() { mBoundsValid = false; }  // its bounds may have changed
  // Whether it is drawn while the component is switched off.
  virtual bool DrawsWhenOff() const { return false; }
  // Hands over what there is to draw, for the list's camera.
  virtual void Submit(DrawList& list) = 0;
  // Called for each camera before the bounds are used: the last moment to change the shape.
  virtual void Refresh() {}

 private:
  friend class DrawList;
  void ActivityChanged() final;

  std::vector<std::weak_ptr<Resource>> mOwn;
  mutable Bounds mLocalBounds, mWorldBounds;
  mutable uint32_t mPlaceVersion = 0;
  mutable bool mBoundsValid = false;
  uint32_t mBirth = 0;  // counts up as renderers appear for the first time
  int mListIndex = -1;

  FIELDS(Component, Shown, Materials, Order)
};
