// Gives each parameter of a record its value, and remembers the little that a session adds to them.
// Calculators only read, and answer an empty text where there is nothing to read yet.
#pragma once

#include <deque>
#include <map>
#include <string>

#include "core/question.h"
#include "engine/base/date_time.h"

class PlayerInfo;
enum class Events : int;
enum class Parameters : int;

class MetricsCalculate {
 public:
  static constexpr size_t SESSION_EVENT_HISTORY = 8;
  static const std::map<Parameters, std::string> defaults;
  static QUESTION(OpponentCard, const PlayerInfo*());  // null without an opponent

  // The caller's text, else the calculator's, else the default.
  static std::string Get(Parameters parameter, const std::map<Parameters, std::string>& data = {});

  static void BeginUserSession();
  static void SetTimeToNow();  // the time since the last event counts from here
  static void SessionAddHistoryEvent(Events event);
  static std::string GetHistoryEvent(size_t index);  // 0 is the oldest that is held

  static int TotalOnlineRaces();
  static int AIPPInt();
  static int PlayerCarPPInt();

 private:
  using Calculators = std::map<Parameters, std::function<std::string()>>;
  static Calculators OfSession();

  static inline bool sessionLoggedIn = false;
  static inline int sessionMPCardsStart = 0;
  static inline DateTime sessionTimeDeltaStart;
  static inline std::deque<Events> sessionHistoryEvents;
};
