// A small fan of up to three prize cards, beside a prize or in the bank. Template: "Prizes/PrizeCards".
// Would be used by the rows of a table of prizes, and the bank of a streak.
#pragma once

#include "screens/spare/prize_entry.h"

class PrizeCards : public Component {
 public:
  void SetState(PrizeEntry::eState state);  // cards that were won already aren't shown
  void SetNumCards(int count);
  void SetLeague(int league);  // whose backs they have: 0 bronze, 1 silver, 2 gold
  std::string GetAnimationName() const;

  void Anim_Initialize();
  void Anim_Play();
  void Anim_Finish();

 private:
  void OnChanged() override;

  std::vector<Ref<Sprite>> CardSprites;
  Colour Card1VertexColor = Colours::White, Card2VertexColor = Colours::White,
         Card3VertexColor = Colours::White;  // its clips move them

  int mCards = 0;
  PrizeEntry::eState mState = PrizeEntry::eState::Inactive;

  FIELDS(Component, CardSprites, Card1VertexColor, Card2VertexColor, Card3VertexColor)
};
