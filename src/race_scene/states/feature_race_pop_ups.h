// After a won race of a feature car: the agent's praise, and then his offer to share the picture of the finish.
#pragma once

#include "engine/object/object.h"

class FeatureRacePopUps : public PlainObject {
 public:
  void AfterRace(bool won);

 private:
  void ShowFeatureEventWonPopup();
  void ShowFeatureEventTweetPopup();
  void FeatureEventTweet();
  void FeatureEventDontTweet();

  int mVariant = 0;  // of the offer's words, 1 to 3; 0 once it is answered
};
