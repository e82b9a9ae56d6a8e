// What a race off-line pays: the prize of the event, and the bonuses for driving it well.
//
//   const RaceReward reward = RaceReward::Of(event, *RaceResultsTracker::You());
//   player.RaceReward(reward.TotalCash(), reward.Gold, reward.XP);
#pragma once

class RaceEventData;
struct RaceResultsData;

struct RaceReward {
  // `promised`: what the prize was multiplied by when the race began. It is paid, whatever midnight has ended since.
  static RaceReward Of(const RaceEventData& event, const RaceResultsData& result, float promised = 0);
  // The prize for a win on any other day: a special offer adds to it.
  static RaceReward WithoutOffer(const RaceEventData& event, float promised = 0);

  // Cash
  int Prize = 0;  // who loses gets a share of it
  int PerfectStart = 0;
  int PerfectShifts = 0, GoodShifts = 0;
  int Livery = 0;

  int Gold = 0;
  int XP = 0;

  int TotalCash() const { return Prize + PerfectStart + PerfectShifts + GoodShifts + Livery; }
};
