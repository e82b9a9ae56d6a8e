#include "engine/object/frame.h"
#include "support/played_career.h"
#include "support/played_road.h"

TEST(Road, Walk) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  PlayedGame game(computer);
  Frame::Ended.Add(+[] { static std::string w; static int n; ++n; if (PlayedGame::CurrentScreen() == ScreenID::Invalid) return; if (w != PlayedCareer::Where()) printf("%d %s\n", n, (w = PlayedCareer::Where()).c_str()); });
  EXPECT_TRUE(PlayedRoad(game).Walk());
  game.Picture("End");
}
