// What is seen of nitrous on one of the two cars: flames from its exhausts, and whatever else stands below this
// object. It rides along with the car's tail.
#pragma once

#include "engine/object/component.h"

class Sprite;

class NitrousFlames : public Component {
 public:
  bool IsBurning() const { return mIsBurning; }

 private:
  void OnLateFrame() override;
  void Burn(bool burns);
  void PlaceJets(const SceneObject& body);
  void DrawOverSmoke(Camera& camera);
  void TintScreen();

  bool IsOfOpponent = false;
  Ref<SceneObject> Jets;
  std::vector<Ref<Sprite>> ScreenEdges;  // they light up meanwhile
  float EdgeOpacity = 0.5f;

  bool mIsBurning = false;
  float mEdgeShare = 0;

  FIELDS(Component, IsOfOpponent, Jets, ScreenEdges, EdgeOpacity)
};
