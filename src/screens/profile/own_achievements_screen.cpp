// All achievements: what each asks for, and when the player has won it. The latest stand first, and those that he has
// still to win come last.
#include <algorithm>

#include "data/achievements.h"
#include "engine/base/clock.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/profile/card_page_screen.h"
#include "social/desktop_games.h"
#include "ui/stack/screens/home_screens.h"
#include "widgets/texts/time_texts.h"

// One card, used by both templates. WhenText is optional because only the card of a won
// achievement has a date to show; ShowWhen may be called on no other.
class AchievementCard : public Component {
 public:
  void Show(Achievement achievement);
  void ShowWhen(DateTime won);

 private:
  Ref<Sprite> Medal;
  Ref<TextSprite> NameText, DeedText;
  OptionalRef<TextSprite> WhenText;

  FIELDS(Component, Medal, NameText, DeedText, WhenText)
};
COMPONENT(AchievementCard)

class OwnAchievementsScreen : public CardPageScreen {
 public:
  ScreenKey ID() const override { return ScreenID::OwnAchievements; }

 private:
  void AddCards() override;

  Ref<TextSprite> CountText;
  Asset<Template> WonCard, ToWinCard;

  FIELDS(CardPageScreen, CountText, WonCard, ToWinCard)
};
COMPONENT(OwnAchievementsScreen)

void AchievementCard::Show(Achievement achievement) {
  constexpr float kRoom = 1.52f;
  Medal->Picture = Texture::Load(achievement.IconPath());
  NameText->Text = achievement.Name();
  DeedText->Text = achievement.Description();
  for (TextSprite* text : {NameText.Get(), DeedText.Get()}) LocalisationManager::AdjustText(*text, kRoom);
}

void AchievementCard::ShowWhen(DateTime won) {
  // An achievement can be known as won without its time. It then says just that, in place of a
  // date.
  WhenText->Text = won.IsSet() ? DateText(DeviceClock::ToLocal(won))
                               : LocalisationManager::Translate("TEXT_ACHIEVEMENT_WON");
}

void OwnAchievementsScreen::AddCards() {
  const std::map<std::string, DateTime>& won = DesktopGames::Kept().Achievements;
  // There are three cases: no entry is still to be won, an entry with an unset date was won at an
  // unknown time, and the others carry their date.
  std::vector<std::pair<std::optional<DateTime>, Achievement>> all;  // without a date: to be won
  for (const Achievement& each : Achievements::All()) {
    // Left out before the sorting, so it gets no card and doesn't count in the total.
    if (each == Achievements::Entries::FIRST_ACHIEVEMENT) continue;
    const auto found = won.find(each.EntryName());
    all.emplace_back(found == won.end() ? std::nullopt : std::optional(found->second), each);
  }
  // An empty optional is less than any date, so sorting downwards puts those still to win at the
  // end. The sort is stable: entries that compare equal, such as all those still to win, keep the
  // order of Achievements::All().
  std::ranges::stable_sort(all, std::greater(), [](const auto& entry) { return entry.first; });
  for (const auto& [when, achievement] : all) {
    const Ref card = AddCard(when ? WonCard : ToWinCard)->Get<AchievementCard>();
    card->Show(achievement);
    if (when) card->ShowWhen(*when);
  }
  CountText->Text = Format("{0} / {1}", won.size(), all.size());
}
