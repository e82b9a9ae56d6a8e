// The rows and signs for streaks and rankings that no screen has taken up: each is built and driven once.
#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "screens/spare/prize_entry.h"
#include "screens/spare/prize_local.h"
#include "screens/spare/ranking_entries.h"
#include "screens/spare/streak_elements.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"
#include "widgets/pictures/avatar_picture.h"

namespace {

// Builds a part and puts it and all its children on the GUI layer before moving it into place. The
// caller gets the root object and looks up the component it needs.
SceneObject* Place(const char* path, Vector2 place, float depth = -4) {
  SceneObject* part = BuildTemplate(path);
  part->SetLayerOfAll("GUI");
  part->SetPosition({place, depth});
  return part;
}

// Lays out an ordinary row, a separator and the player's own row with one width. The ordinary row
// only stores its width until UpdateSize is called, and gets its texts one by one, while the
// player's row has named texts that are filled in.
void PlaceRanking(float width) {
  const Ref row = Place("Ranking/Entry", {-3, 1.2f})->Get<RankingEntry>();
  row->Width = width;
  row->UpdateSize();
  const Asset<Template> label = Assets::Load<Template>("Text/Label");
  row->SetText(*label, "Redline Rita", 36, TextAlignment::Left, 1);
  row->SetText(*label, "4,946", 95, TextAlignment::Right, 1);
  Place("Ranking/EntrySeparator", {-3, 0.92f})->Get<RankingEntrySeparator>()->SetWidth(width);

  SceneObject* you = Place("Ranking/EntryYou", {-3, 0.76f});
  you->Get<RankingEntryYou>()->SetWidth(width);
  you->GetBelow<AvatarPicture>()->LoadVexaAvatarFromResources(1);
  for (const auto [name, text] :
       {std::pair{"RankText", "12"}, {"UserName", "Night Owl"}, {"RespectPointText", "4,820"}})
    you->FindBelow(name)->Get<TextSprite>()->Text = text;
  // The two rows start at the same x and share a width, so their points must line up although they
  // are built differently. The points are the last text added to the ordinary row.
  EXPECT_FLOAT_EQ(you->FindBelow("RespectPointText")->Position().x,
                  row->Owner()->GetAllBelow<TextSprite>().back()->Owner()->Position().x);
}

void PlacePrizes() {
  using enum PrizeEntry::eState;
  // Shows the states one above the other, from y = -1.2 for race 1 to 0.4 for race 5, with prizes
  // from 900 to 4500.
  for (int race = 1; const auto state : {WonAlready, Winning, LosePrize, ToWin, Inactive}) {
    const float y = 0.4f * static_cast<float>(race) - 1.6f;
    const Ref row = Place("Prizes/PrizeEntry", {1.7f, y})->Get<PrizeEntry>();
    row->Setup(state, 900 * race, 2);
    // The race number goes up here, so the height and the prize have to be worked out before this
    // line.
    row->Count->SetText(std::to_string(race++));
    row->Count->SetWon(state == WonAlready || state == Winning);
    // Sets the animation to its beginning before it is played.
    row->Anim_Initialize();
    row->Anim_Play();
    Place("Prizes/PrizeDivider", {1.7f, y + 0.2f});
  }
}

TEST(SpareRows, AreBuiltFromTheirTemplatesAndPlayToTheirEnds) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  // Clears notices away so that they don't cover the parts in the picture.
  game.CloseNotices();
  Place("Backgrounds/Floodlights", {0, 0}, -3);
  PlaceRanking(2.8f);
  PlacePrizes();
  const Ref header = Place("Streak/Header", {1.5f, 1.05f})->Get<WinStreakHeader>();
  header->SetBG(WinStreakHeader::eBackground::Complete);
  header->SetTextStreakComplete();
  header->PlayWonParticles();
  SceneObject* tabs = Place("Streak/SideTabs", {-2.7f, -0.6f});
  tabs->Get<SideTabs>()->SetTabIndex(1);
  // The marker must stand at the height of the tab chosen by index 1, the silver one.
  EXPECT_EQ(tabs->FindBelow("TabActive")->Position().y, tabs->FindBelow("Silver")->Position().y);

  SceneObject* bar = Place("Prizes/PrizeLocal", {-1.1f, -0.6f});
  bar->Get<PrizeLocal>()->SetPrize(18'900);
  bar->Get<PrizeLocal>()->SetWidth(1.4f);
  // Initialising hides the bar: its alpha is 0 here, and 1 once the animation has played during
  // the three seconds below.
  bar->Get<PrizeLocal>()->Anim_Initialize();
  EXPECT_EQ(bar->FindBelow("MidBar")->Get<Sprite>()->Tint.A, 0);
  AnimationUtils::PlayAnim(bar->Get<Animation>());
  game.Wait(3);
  EXPECT_EQ(bar->FindBelow("MidBar")->Get<Sprite>()->Tint.A, 1);
  game.Picture("SpareRows");
}

}  // namespace
