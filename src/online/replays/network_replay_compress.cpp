/*
 * Turns a recorded run and the setup of its car into a line of fields parted by bars, and back.
 * Writing packs upgrade levels, hired help and key presses into bytes, which go through Base64,
 * while times, speed and car key stay readable. Reading checks the frame of the line first and
 * then hands each section to its own reader. The constants and the word helpers are shared by both
 * directions, so a change to one of them changes what is written and what is understood.
 */
#include "online/replays/network_replay_compress.h"

#include <charconv>
#include <cmath>
#include <span>

#include "engine/base/digest.h"
#include "engine/base/text.h"

namespace {

using Fields = std::span<const std::string>;
using enum eUpgradeType;

// Which byte holds which level. The one between is that of the hired help, a bit for each.
constexpr std::pair<size_t, eUpgradeType> kLevelBytes[] = {
    {0, TURBO}, {1, INTAKE}, {2, BODY}, {4, ENGINE}, {5, NITROUS}, {6, TRANSMISSION}, {7, TYRES}};
constexpr size_t kHelpByte = 3, kCarBytes = 8;
constexpr int PlayerInfo::* kHelpBits[] = {&PlayerInfo::ConsumableEngine, &PlayerInfo::ConsumableN2O,
                                           &PlayerInfo::ConsumableTyre, &PlayerInfo::ConsumablePRAgent};
// The throttle takes the top bit of a 16-bit word, which leaves 15 bits for the frame, up to
// 32767. The other three share the first byte of a race event.
constexpr int kGearUp = 1, kGearDown = 2, kNitrous = 4, kThrottle = 0x8000;

// High byte first, whatever the machine: 300 becomes the bytes 1 and 44, and WordAt makes 1 * 256
// + 44 of them again.
void AddWord(std::string& bytes, int word) {
  bytes += static_cast<char>(word >> 8);
  bytes += static_cast<char>(word);
}

int ByteAt(const std::string& bytes, size_t place) {
  // Where char is signed, a byte of 200 would come out as -56 without the cast.
  return static_cast<unsigned char>(bytes[place]);
}

int WordAt(const std::string& bytes, size_t place) {
  return ByteAt(bytes, place) << 8 | ByteAt(bytes, place + 1);
}

std::string WriteNumber(float number) {
  char text[32];
  // Unlike printf, to_chars ignores the locale, so the decimal sign is a point everywhere. Seven
  // significant digits are kept: 12.345679 is written as 12.34568.
  return {text, std::to_chars(text, std::end(text), number, std::chars_format::general, 7).ptr};
}

bool ReadNumber(const std::string& field, float& number) {
  // Text that is no number becomes NAN, so that one test turns it down together with a written
  // infinity or NaN.
  number = ParseFloat(Trim(field)).value_or(NAN);
  return std::isfinite(number);
}

bool ReadCar(Fields fields, PlayerInfo& card, NetworkReplayData& run) {
  const std::optional<std::string> bytes = FromBase64(fields[1]);
  if (fields[0] != "M" || !bytes || bytes->size() != kCarBytes) return false;
  // One bit for each entry of kHelpBits, in its order: a byte of 5 has bits 0 and 2 set, which
  // hires ConsumableEngine and ConsumableTyre.
  for (size_t bit = 0; bit < std::size(kHelpBits); ++bit)
    card.*kHelpBits[bit] = ByteAt(*bytes, kHelpByte) >> bit & 1;
  for (const auto& [place, type] : kLevelBytes)
    card.CarUpgradeStatus[static_cast<size_t>(type)].levelFitted = ByteAt(*bytes, place);
  if (!ReadNumber(fields[2], run.finishTime) || !ReadNumber(fields[3], run.finishSpeed)) return false;
  card.CarDBKey = fields[4];
  return !card.CarDBKey.empty() && fields[5] == "m";
}

ReplayEvent GridEvent(const std::string& bytes, size_t place) {
  // A word of 0x8005 means throttle down at frame 5.
  const int word = WordAt(bytes, place);
  return {.Throttle = (word & kThrottle) != 0, .FrameIndex = word & ~kThrottle};
}

ReplayEvent RaceEvent(const std::string& bytes, size_t place) {
  const int pressed = ByteAt(bytes, place);
  // The throttle isn't stored for the race and is taken as down. The bytes 5, 1, 44 read as gear
  // up with nitrous at frame 300.
  return {.GearUp = (pressed & kGearUp) != 0,
          .GearDown = (pressed & kGearDown) != 0,
          .NitrousDown = (pressed & kNitrous) != 0,
          .Throttle = true,
          .FrameIndex = WordAt(bytes, place + 1)};
}

// Between a capital letter and the same small one.
bool ReadEvents(Fields fields, const std::string& letter, size_t bytesOfOne,
                ReplayEvent (*read)(const std::string&, size_t), std::vector<ReplayEvent>& events) {
  const std::optional<std::string> bytes = FromBase64(fields[1]);
  // Only whole events are accepted, which also keeps the reads in the loop inside the bytes. No
  // bytes at all is a valid list without events.
  if (fields[0] != letter || !bytes || bytes->size() % bytesOfOne != 0) return false;
  for (size_t place = 0; place < bytes->size(); place += bytesOfOne) events.push_back(read(*bytes, place));
  return fields[2] == ToLower(letter);
}

}  // namespace

std::string NetworkReplayCompress::CreateStringFromReplayData(const PlayerReplay& replay) {
  const PlayerInfo& card = *replay.playerInfo;
  const NetworkReplayData& run = *replay.replayData;
  std::string car(kCarBytes, '\0'), grid, race;
  for (const auto& [place, type] : kLevelBytes)
    car[place] = static_cast<char>(card.CarUpgradeStatus[static_cast<size_t>(type)].levelFitted);
  for (size_t bit = 0; bit < std::size(kHelpBits); ++bit)
    if (card.*kHelpBits[bit] >= 1) car[kHelpByte] = static_cast<char>(car[kHelpByte] | 1 << bit);
  // The mask keeps a large frame number from setting the throttle bit.
  for (const ReplayEvent& event : run.GridReplayData)
    AddWord(grid, (event.FrameIndex & (kThrottle - 1)) | (event.Throttle ? kThrottle : 0));
  for (const ReplayEvent& event : run.RaceReplayData) {
    race +=
        static_cast<char>(event.GearUp * kGearUp | event.GearDown * kGearDown | event.NitrousDown * kNitrous);
    AddWord(race, event.FrameIndex);
  }
  return Format("Q|M|{0}|{1}|{2}|{3}|m|G|{4}|g|R|{5}|r", ToBase64(car), WriteNumber(run.finishTime),
                WriteNumber(run.finishSpeed), card.CarDBKey, ToBase64(grid), ToBase64(race));
}

PlayerReplay NetworkReplayCompress::CreateReplayFromString(std::string_view text, bool& validReplay) {
  const std::vector<std::string> all = Split(text, "|");
  const Fields fields = all;
  PlayerReplay replay;
  // The count must be right before anything else is read, because the sections below are cut out
  // at fixed places: 1 to 6, 7 to 9 and 10 to 12.
  validReplay = fields.size() == 13 && fields[0] == "Q";
  if (!validReplay) return replay;
  NetworkReplayData& run = *replay.replayData;
  // With &= the later sections are read even if an earlier one has failed, which is how the caller
  // gets as much as could be read.
  validReplay &= ReadCar(fields.subspan(1), *replay.playerInfo, run);
  validReplay &= ReadEvents(fields.subspan(7), "G", 2, GridEvent, run.GridReplayData);
  validReplay &= ReadEvents(fields.subspan(10), "R", 3, RaceEvent, run.RaceReplayData);
  return replay;
}
