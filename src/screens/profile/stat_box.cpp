/*
 * Fills one tile from a racer's card. SetStat takes a kind of figure, finds its header, icon
 * template and value text in a table by the enum's number, and hands them to Show, which also
 * serves figures that aren't in the table. MayShow is a filter of its own: SetStat doesn't ask it,
 * so whoever picks the figures has to.
 */
#include "screens/profile/stat_box.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "online/replays/player_info.h"
#include "screens/profile/win_lose_dial.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "widgets/texts/time_texts.h"

COMPONENT(StatBox)

namespace {

using Card = const PlayerInfo&;

constexpr float kRoomForText = 1.45f;

std::string RatioText(Card card) {
  return NumberFormat::Thousands(card.TotalOnlineRacesWon) + " / " +
         NumberFormat::Thousands(card.TotalOnlineRacesLost);
}
std::string DistanceText(Card card) {
  // A distance of 3218.688 is divided down to 2 before it is written out.
  return LocalisationManager::Format(
      "TEXT_STATS_SCREEN_MILES", NumberFormat::TwoDP(card.TotalDistanceTravelled / StatBox::kMetresInMile));
}
// A play time of 135 is handed to the text as 2 and 15.
std::string PlayTimeText(Card card) {
  return LocalisationManager::Format("TEXT_STATS_SCREEN_TIME_PLAYED", card.TotalPlayTime / 60,
                                     card.TotalPlayTime % 60);
}
// Whoever has never finished has no time.
template <float PlayerInfo::*kField>
std::string BestTimeText(Card card) {
  return card.*kField > 0 ? SecondsText(card.*kField)
                          : LocalisationManager::Translate("TEXT_NOT_APPLICABLE_ABBREVIATION");
}
template <int PlayerInfo::*kField>
std::string CountText(Card card) {
  return NumberFormat::Thousands(card.*kField);
}

// In the order of StatType.
const struct {
  // SetStat uses the StatType's value as the index here, so a new kind needs its entry at the same
  // place in both. Empty comes last and has no entry.
  const char *Header, *Icon;
  std::string (*Value)(Card);
} kFigures[] = {
    {"TEXT_WORLD_RANK", "WorldIcon", [](Card card) { return "#" + NumberFormat::Thousands(card.WorldRank); }},
    {"TEXT_WIN_LOSE_RATIO", "WinLoseDial", RatioText},
    {"TEXT_MP_PROFILE_RP", "RPIcon", CountText<&PlayerInfo::RankPoints>},
    {"TEXT_HALF_MILE_BEST", "HalfMileIcon", BestTimeText<&PlayerInfo::HalfMile>},
    {"TEXT_QUARTER_MILE_BEST", "QuarterMileIcon", BestTimeText<&PlayerInfo::QuarterMile>},
    {"TEXT_STATS_SCREEN_TOTAL_DIST", "TotalDistanceIcon", DistanceText},
    {"TEXT_STATS_SCREEN_TOTAL_TIME", "TotalTimeIcon", PlayTimeText},
    {"TEXT_UI_XP_LEVEL", "LevelIcon", CountText<&PlayerInfo::Level>},
    {"TEXT_STATS_SCREEN_TOTAL_CASH", "CashIcon", CountText<&PlayerInfo::TotalCash>},
    {"TEXT_STATS_SCREEN_TOTAL_CREDS", "GoldIcon", CountText<&PlayerInfo::TotalGold>},
    {"TEXT_STATS_SCREEN_CARS_OWNED", "CarIcon", CountText<&PlayerInfo::CarsOwned>},
};

}  // namespace

// The world rank and the half mile are refused whatever the card holds. The quarter mile falls to
// the default, so it is let through even without a time and then reads as not applicable.
bool StatBox::MayShow(StatType type, const PlayerInfo& card) {
  switch (type) {
    case StatType::WorldRank:
    case StatType::HalfMileBestTime:
    case StatType::Empty:
      return false;
    case StatType::Onlinewinlossratio:
      return card.TotalOnlineRacesWon > 0 || card.TotalOnlineRacesLost > 0;
    case StatType::MultiplayerRP:
      return card.RankPoints != 0;
    case StatType::TotalDistance:
      return card.TotalDistanceTravelled != 0;
    case StatType::TotalTime:
      return card.TotalPlayTime != 0;
    default:
      return true;
  }
}

void StatBox::SetStat(StatType type, const PlayerInfo& card, const Colour& colour) {
  Stat = type;
  Owner()->SetActive(type != StatType::Empty);
  // Empty has to leave before the lookup, as its number lies past the table's end.
  if (type == StatType::Empty) return;
  const auto& figure = kFigures[static_cast<size_t>(type)];
  const Ref sign =
      Show(LocalisationManager::Translate(figure.Header), figure.Value(card), figure.Icon, colour);
  // Only a sign with a dial on it wants the two counts, and it can be asked for only after Show
  // has built it.
  if (const Ref dial = sign->Get<WinLoseDial>())
    dial->Show(card.TotalOnlineRacesWon, card.TotalOnlineRacesLost);
}

Ref<SceneObject> StatBox::Show(const std::string& name, const std::string& value, const char* sign,
                               const Colour& colour) {
  for (Sprite* background : StatBoxBgComponents) background->Tint = colour;
  HeaderText->Text = ToUpper(name);
  LocalisationManager::AdjustText(*HeaderText, kRoomForText);
  SetValue(value);
  // A tile can be filled again, so the sign it had goes before the new one is hung in the same
  // place.
  for (SceneObject* earlier : Icon->Children()) DestroyNow(earlier);
  const Ref icon = BuildTemplate(std::string("Multiplayer/") + sign, Icon);
  // The sign takes its holder's layer, whatever layer its template was made with.
  icon->SetLayerOfAll(Icon->Layer());
  return icon;
}

void StatBox::SetValue(const std::string& text) {
  ValueText->Text = text;
  LocalisationManager::AdjustText(*ValueText, kRoomForText);
}
