/*
 * Fits the bracket to an item: it is 0.14 narrower, and the top pieces share equally what the
 * arrow leaves.
 */
#include "ui/lists/buckle.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"

COMPONENT(Buckle)

void Buckle::SetWidth(float itemWidth) {
  const float width = itemWidth - 0.14f;
  SceneObjectHelper::SetLocalX(left->Owner(), -width / 2);
  SceneObjectHelper::SetLocalX(right->Owner(), width / 2);
  bottom->SetWidth(width);
  const float half = (width - topArrow->Width()) / 2;
  topLeft->SetWidth(half);
  topRight->SetWidth(half);
}
