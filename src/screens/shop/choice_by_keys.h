// Wares that stand side by side in a popup: the arrows choose one, and Enter takes it. Until he has chosen, Enter
// is left to the popup, so that nothing is bought in passing.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/callback.h"

class Sprite;

class ChoiceByKeys {
 public:
  void Add(Sprite* highlight, const Callback<>& take);  // from left to right
  void Follow();                                        // in every frame, before the popup looks at the keys

 private:
  struct Choice {
    Ref<Sprite> Highlight;
    Callback<> Take;
  };

  std::vector<Choice> mChoices;
  std::optional<int> mChosen;
};
