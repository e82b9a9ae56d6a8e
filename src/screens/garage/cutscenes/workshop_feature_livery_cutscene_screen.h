// The player has won all races of a feature car: it gets its livery, under golden confetti.
#pragma once

#include "screens/garage/cutscenes/garage_cutscene.h"
#include "ui/stack/screens/garage_screens.h"

class WorkshopFeatureLiveryCutsceneScreen : public GarageCutscene {
 public:
  ScreenKey ID() const override { return ScreenID::WorkshopFeatureLiveryCutscene; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void OnFrame() override;
  Routine Controller() override;
  Routine Award(std::string car);
  Routine PutOnLivery(std::string car);
  Routine ShowBubbleMessages(std::string carName);
  Routine OfferTweet(std::string carName, bool* wantsTo);

  FIELDS(GarageCutscene)
};
