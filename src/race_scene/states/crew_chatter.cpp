/*
 * Makes text ids out of numbers and returns their translations, mostly through Say. Apart from the
 * boss race number, the numbers go into the ids unchecked, so callers have to keep them in range.
 * Asking for a lost race's taunt is not a plain read: it moves on a static counter, one for crews
 * and one for bosses, which all tiers share.
 */
#include "race_scene/states/crew_chatter.h"

#include "cars/car_database.h"
#include "engine/base/random.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"

constexpr int kBossRaces = 3, kCrewTaunts = 5, kBossTaunts = 3;

// Fills the numbers in before translating: the crew's WON id with tier 2 and member 3 becomes
// TEXT_CHATTER_T2_C3_WON.
template <class... Values>
static std::string Say(std::string_view idFormat, const Values&... values) {
  return LocalisationManager::Translate(Format(idFormat, values...));
}

// The first one of a run is any but the last.
static int NextTaunt(int& lastUsed, int count) {
  // Zero means that none was used yet. With a count of 5 the draw is 0 to 3, and the step below
  // makes it 1 to 4.
  if (lastUsed == 0) lastUsed = GameRandom().Range(0, count - 1);
  // The remainder wraps the turn: of five, 4 leads to 5, and 5 leads back to 1.
  return lastUsed = lastUsed % count + 1;
}

// Races beyond the third borrow the first one's words, so 4 becomes 1. Lower numbers pass through
// as they are.
static int BossRace(int which) {
  return which > kBossRaces ? 1 : which;
}

std::string CrewChatter::GetCrewName(int tier) {
  return Say("TEXT_CHATTER_T{0}_C_PRERACE_TITLE", tier);
}

// Capitals are made from the translation, not from the id, which has to keep its spelling to be
// found.
std::string CrewChatter::GetTierName(int tier) {
  return ToUpper(Say("TEXT_TIER_{0}", tier));
}

std::string CrewChatter::GetMemberName(int tier, int member) {
  return Say("TEXT_NAME_CREWMEMBER_TIER{0}_{1}", tier, member);
}

std::string CrewChatter::GetLeaderName(int tier) {
  return Say("TEXT_NAME_CREWLEADER_TIER{0}", tier);
}

std::string CrewChatter::GetCrewPreRace(int tier, int member) {
  return Say("TEXT_CHATTER_T{0}_C{1}_PRERACE", tier, member);
}

std::string CrewChatter::GetCrewWonRace(int tier, int member) {
  return Say("TEXT_CHATTER_T{0}_C{1}_WON", tier, member);
}

std::string CrewChatter::GetCrewLostRaceTitle(int tier) {
  return Say("TEXT_CHATTER_T{0}_LOSE_TITLE", tier);
}

// Call it once for each popup, as every call uses up a taunt. The turn goes on across tiers:
// number 2 in one tier is followed by number 3 in the next.
std::string CrewChatter::GetCrewLostRace(int tier) {
  return Say("TEXT_CHATTER_T{0}_LOSE_{1}", tier, NextTaunt(crewLostRaceMessageToUse, kCrewTaunts));
}

std::string CrewChatter::GetBossPreRace(int tier, int which) {
  return Say("TEXT_CHATTER_T{0}_B{1}_PRERACE", tier, BossRace(which));
}

std::string CrewChatter::GetBossWinRace(int tier, int which) {
  return Say("TEXT_CHATTER_T{0}_B{1}_WIN", tier, BossRace(which));
}

std::string CrewChatter::GetBossLoseRaceTitle(int tier) {
  return Say("TEXT_CHATTER_T{0}_B_LOSE_TITLE", tier);
}

std::string CrewChatter::GetBossLoseRace(int tier) {
  return Say("TEXT_CHATTER_T{0}_B{1}_LOSE", tier, NextTaunt(bossLoseRaceMessageToUse, kBossTaunts));
}

// The letter goes in as a string of one character: tier 1, which 2 and 'B' give
// TEXT_INVESTIGATE_TIER_1_2B.
std::string CrewChatter::GetAgentStory(int tier, int which, char part) {
  return Say("TEXT_INVESTIGATE_TIER_{0}_{1}{2}", tier, which, std::string(1, part));
}

std::string CrewChatter::getTranslationStringForBossDefeated(int tier, int message) {
  return Format("TEXT_CHATTER_T{0}_END_{1}", tier, message);
}

// Takes its id from the same function as the message itself, so the test and the text cannot drift
// apart.
bool CrewChatter::DoesBossDefeatedMessageExist(int tier, int message) {
  return LocalisationManager::DoesTranslationExist(getTranslationStringForBossDefeated(tier, message));
}

std::string CrewChatter::GetBossDefeatedMessage(int tier, int message) {
  const std::string id = getTranslationStringForBossDefeated(tier, message);
  // Only the first message of tier 4 names the player's current car and needs a value filled in.
  if (tier != 4 || message != 1) return LocalisationManager::Translate(id);
  return LocalisationManager::Format(
      id, CarDatabase::Instance().GetCarShortName(Player().CurrentlySelectedCarDBKey()));
}

// The index is padded to two digits: 7 gives TEXT_POPUPS_ENDGAME_07.
std::string CrewChatter::GetEndgameText(int index) {
  return Say("TEXT_POPUPS_ENDGAME_{0:00}", index);
}

std::string CrewChatter::GetEndTwistText(int index) {
  return Say("TEXT_ENDTWIST_{0}", index);
}
