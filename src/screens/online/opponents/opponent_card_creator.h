// Makes the cards of opponents, and draws their fronts with a camera of its own. A finished front is kept in a file, so
// a card that is seen again costs nothing but reading it.
#pragma once

#include <deque>

#include "engine/draw/shading/material.h"
#include "screens/online/opponents/opponent_card.h"

class CarStatsElem;
class OpponentInfo;
class TextSprite;

class OpponentCardCreator : public Component {
 public:
  Ref<OpponentCard> Create(int number, OpponentCardType type, OpponentInfo& opponent, Callback<> showProfile,
                           Callback<> startRace);
  void UpdateCard(OpponentCard* card);  // its front is drawn after this frame

  // ---- The cache
  static std::string CacheDir();
  static std::string CachePath(const OpponentCard& card);
  static void ClearCache();
  static bool LoadFromCache(OpponentCard& card);
  static void SaveToCache(const OpponentCard& card);

 private:
  using Step = void (OpponentCardCreator::*)(OpponentCard&);

  void AfterDrawing(OpponentCard* card, std::string_view what, Step step);
  void StartRenders(OpponentCard* card);
  Routine TakeCarPictures();

  void RenderMysteryRacer(OpponentCard& card);
  void RenderBackground(OpponentCard& card);
  void RenderFront(OpponentCard& card);
  void ShowInfo(const std::string& name, const std::string& points, const std::string& car);
  Asset<Texture> DoRender(const Asset<Texture>& below, Material* through);

  Asset<Material> BackgroundMaterial,
      MysteryRacerMaterial;  // the first one's picture says how large fronts are
  Ref<Camera> RenderCamera;
  Ref<SceneObject> Info, Pictures;
  Ref<Sprite> ProfilePicture, CarSnapshot;
  Ref<TextSprite> ProfileName, CarName, RespectPoints;
  Ref<CarStatsElem> CarStats;
  float DefaultProfileNameCharacterSize = 0.26f;

  std::deque<Ref<OpponentCard>> mCarSnapshotQueue;  // the first one's car is being loaded

  FIELDS(Component, BackgroundMaterial, MysteryRacerMaterial, RenderCamera, Info, Pictures, ProfilePicture,
         CarSnapshot, ProfileName, CarName, RespectPoints, CarStats, DefaultProfileNameCharacterSize)
};
