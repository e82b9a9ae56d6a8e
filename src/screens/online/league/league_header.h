// One league's panel in the ladder. Folded, it says what the whole league pays. While it is played, the bars of its
// races hang below it, the first one lowest, and the lower leagues make room.
#pragma once

#include "data/league_type.h"
#include "engine/object/component.h"
#include "screens/online/league/league_frame.h"

class LeagueRace;
class LeagueRaceHighlight;
class LeagueScreenCards;
class LeagueScreenScrollTracker;
class TextSprite;

class LeagueHeader : public Component {
 public:
  // Puts it in its place, folded. `lower`: the leagues below it, from the top.
  void Init(const LeagueFrameRect& frame, LeagueScreenScrollTracker* tracker,
            std::vector<Ref<LeagueHeader>> lower);
  void ShowCards(float delay, bool immediate = false);
  void SetRP(int rp);
  void SetCash(int cash);

  // ---- Its moves
  Routine StartLeague(LeagueRaceHighlight* highlight);
  void ShowUnfolded(int raceIndex, LeagueRaceHighlight* highlight);
  Routine PulseHighlight();
  Routine ClimbToNextRace();  // after the last one, it only pulses
  Routine LoseRace();
  Routine RemoveBarsForBank();
  Routine EndLeague();  // without its bars; it folds up, and looks passed

  Vector3 GetButtonPos(int raceIndex) const;  // beside the panels
  float MiddleOfBars() const;                 // a height there, too

 private:
  int League() const { return static_cast<int>(LeagueType); }
  float Top() const { return Owner()->LocalPosition().y; }
  float Height() const { return mFrame.Height / 3; }
  void ShowTotals();

  // ---- Its look. The last three go from 0, as it is at first, to 1.
  void SetBackgroundSize(float share);
  void UpdateBackgroundHighlight(float share);
  void UpdateBackgroundFade(float share);  // the totals go first, and the cards from the middle on
  void UpdateBackgroundBrightness(float share);
  void LookPassed();

  // ---- What hangs below it
  void CreateRaceBars(int currentRace);
  void UpdateRaceBarPositions(float unfolded);  // from 0, behind the panel, to 1
  void DisplayRaceCards(int firstRace, float delay);
  float BottomOfBars() const;
  void PlaceLowerLeagues(float top);
  void ScrollTo(float top);
  LeagueRace& Bar(int raceIndex) const { return *mBars.at(static_cast<size_t>(raceIndex)); }

  ::LeagueType LeagueType = ::LeagueType::BRONZE;
  TemplatePath RaceBar;
  Ref<Sprite> Background, BackgroundShadow, BackgroundHighlight, Badge, Star, RP, Cash;
  Ref<TextSprite> Title, RaceInfo, RPAmount, CashAmount;
  Ref<LeagueScreenCards> Cards;
  float HeaderSmallSizeScale = 0.6f;

  LeagueFrameRect mFrame;
  Ref<LeagueScreenScrollTracker> mTracker;
  std::vector<Ref<LeagueHeader>> mLower;
  std::vector<Ref<LeagueRace>> mBars;
  Ref<LeagueRaceHighlight> mHighlight;
  int mCurrentRace = 0;

  FIELDS(Component, LeagueType, RaceBar, Background, BackgroundShadow, BackgroundHighlight, Badge, Star, RP,
         Cash, Title, RaceInfo, RPAmount, CashAmount, Cards, HeaderSmallSizeScale)
};
