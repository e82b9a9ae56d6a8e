// What can be said of smooth frames without a clock. The benchmark of the road has the rest.
#include <gmock/gmock.h>

#include "boot/warm_up_shaders.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"
#include "engine/draw/shading/draw_setup.h"
#include "engine/draw/shading/shader_program.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "support/played_career.h"
#include "support/played_road.h"

namespace {

// Looks at the loading screens, and at two frames in a second of the rest.
class Onlooker : public PlainObject {
 public:
  Onlooker() {
    DrawSetup::NoteInto(&mDraws);
    Frame::Input.Add(this, &Onlooker::BeginFrame);
    Frame::Ended.Add(this, &Onlooker::EndFrame);
  }
  ~Onlooker() override { DrawSetup::NoteInto(nullptr); }

  std::set<std::string> Late;  // what isn't listed, of the frames that had to compile

 private:
  void BeginFrame() {
    mWasLoading = PlayedRoad::IsLoading();
    mCompiled = ShaderProgram::CountCompiled();
    mDraws.clear();
    Draw::SetWatched(mWasLoading || Time::FrameCount() % 30 == 0);
  }
  void EndFrame() {
    if (mWasLoading || PlayedRoad::IsLoading() || ShaderProgram::CountCompiled() == mCompiled) return;
    const std::string listed = Content::Read(WarmUpShaders::ListFile()).value_or("");
    Late.insert("on " + PlayedCareer::Where());
    for (const std::string& draw : mDraws)
      if (listed.find(draw) == listed.npos) Late.insert(draw);
  }

  std::set<std::string> mDraws;
  bool mWasLoading = true;
  int mCompiled = 0;
};

TEST(Road, CompilesNoShaderOutsideTheLoadingScreens) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  WarmUpShaders::AlsoWhenHeadless = true;
  PlayedGame game(AppOptions{
      .Headless = true, .Width = 320, .Height = 180, .DataFolder = computer.Folder(), .Quality = "low"});
  Onlooker onlooker;
  ASSERT_TRUE(PlayedRoad(game).Walk()) << PlayedCareer::Where();
  EXPECT_THAT(onlooker.Late, testing::IsEmpty())
      << "add these draws to content/" << WarmUpShaders::ListFile()
      << ", or have the list made anew: ./check --bench --only RoadWarm";
}

// In a window, a frame draws only what is new.
TEST(Road, LooksAsIfEachFrameWereDrawnWhole) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  PlayedGame game(AppOptions{
      .Headless = true, .Width = 320, .Height = 180, .DataFolder = computer.Folder(), .Quality = "low"});
  SamePicture::ShimmerTime = 0;
  SamePicture::SetSpared(true, true);
  int looks = 0;
  game.LooksAround = [&looks] {
    SamePicture::SetLeftAlone(false);  // what glows and pulses may not rest
    Frame::Draw();                     // texts that came to rest in this frame settle
    const Image spared = Draw::Capture();
    SamePicture::SetSpared(false);
    Frame::Draw();
    SamePicture::SetSpared(true, true);
    const Image whole = Draw::Capture();
    int different = 0;
    for (size_t i = 0; i < whole.Pixels.size(); ++i)
      different += std::abs(whole.Pixels[i] - spared.Pixels[i]) > 2;
    EXPECT_EQ(different, 0) << PlayedCareer::Where() << ", " << ++looks;
  };
  ASSERT_TRUE(PlayedRoad(game).Walk()) << PlayedCareer::Where();
  SamePicture::SetSpared(false);
}

}  // namespace
