// Lays the cards of opponents out, three by two, and moves them: they are turned over, a beaten one is struck out and
// the next falls in. Who lies where is remembered from one visit to the next.
//
//   slots   6 7 8     above the screen; 6 holds the card that is about to fall
//           3 4 5
//           0 1 2
#pragma once

#include <memory>
#include <vector>

#include "screens/online/opponents/opponent_card.h"
#include "ui/input/generic_touch.h"

class OpponentInfo;
struct TimedMove;

class OpponentCardManager : public Component {
 public:
  using Opponent = std::shared_ptr<OpponentInfo>;
  static constexpr int CardsPerRow = 3, VisibleCardCount = 6, NewCardSlot = 6;

  // ---- Of the streak; ClearCardSlots ends them
  static inline std::vector<int> CardSlots;  // the number of the opponent in each; he may not exist
  static inline bool MysteryRacerShown = false;
  static inline bool MysteryRacerIgnored = false;  // the player has raced somebody else instead
  static void ClearCardSlots();                    // for a new list of opponents

  static inline bool MysterRacerPopupDismissed = false;  // until then no card is taken while he is shown

  // ---- The cards. Create answers how many of them still have to be drawn.
  int Create(const std::vector<Opponent>& opponents, bool needAdditionalCard, const Opponent& mysteryRacer,
             Callback<Opponent> showProfile, Callback<Opponent> startRace);
  bool WaitingForRender() const { return mWaitingForRender; }
  bool Ready();  // ends the waiting when they all are
  void ForceReady();
  int Count() const { return static_cast<int>(mCards.size()); }
  Ref<OpponentCard> CardInSlot(int slot) const;  // null for an empty one
  bool HasVisibleCardOfType(OpponentCardType type) const;
  void DestroyCards();
  void Reset();  // and forgets who lay where

  // ---- Their moves (opponent_card_manager_moves.cpp). Each waits until no popup is shown.
  void PlayRevealAnimation(Callback<> finished);
  void PlayDefeatedAnimation(const Opponent& opponent, const Opponent& mysteryRacerToReveal,
                             Callback<> finished);
  void PlayStartRaceAnimation(const Opponent& opponent);
  bool TakesTaps() const;

  Vector3 CardPosition(int slot) const;
  Rect ScreenArea(int slot) const;  // in pixels, as the next
  Rect ProfileScreenArea(int slot) const;

 private:
  struct Drop {
    Ref<OpponentCard> Card;
    Vector3 From, To;
  };

  void OnCreate() override;
  void OnFrame() override;
  void OnChanged() override { Place(); }
  void Initialise();

  void Place();
  Vector2 CardSize() const;
  Rect OnScreen(int slot, const Rect& partOfCard) const;

  int SlotAt(Vector2 pixel) const;  // -1 for none
  void OnTap(GenericTouch touch);
  void FollowMouseAndKeys();
  void ShowChoice();

  void ShowCards(bool faceUp);
  void Play(Routine moves, Callback<> finished);
  Routine PlayWithoutPopUp(Routine moves, Callback<> finished);
  std::vector<Drop> CloseGap(int slot);
  Routine RemoveBeaten(Ref<OpponentCard> beaten, std::vector<Drop> drops, Ref<OpponentCard> toReveal);
  Routine StrikeOut(Ref<OpponentCard> beaten);
  static TimedMove TurnOver(Ref<OpponentCard> card, float delay, float length);

  static inline int sLastOpponentIndex = -1;  // the highest number that has had a slot

  float YOffset = 0.047f, XSpacingPercent = 2, CardDepth = 0.8f, MaxAspectRatio = 1.7f;
  Ref<Camera> CardCamera;
  Ref<Sprite> Strike, Vignette, Choice;

  Ref<OpponentCardCreator> mCreator;
  std::vector<Ref<OpponentCard>> mCards;  // by their numbers; null for those without a slot
  bool mWaitingForRender = false, mAreShown = false;
  int mMoves = 0;  // that play, or wait to
  int mChosenSlot = CardsPerRow;

  FIELDS(Component, YOffset, XSpacingPercent, CardDepth, MaxAspectRatio, CardCamera, Strike, Vignette, Choice)
};
