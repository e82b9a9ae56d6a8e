// Some drivers lose what was drawn into textures while the computer sleeps. Nobody sees it.
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "cars/physics/car_physics.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"
#include "engine/object/frame.h"
#include "platform/device_quality_database.h"
#include "profile/player_profile.h"
#include "screens/customise/livery_catalogue.h"
#include "screens/garage/scene_manager_garage.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

// Paints over whatever the game has drawn into framebuffers, tells it that its targets are lost,
// and compares the next frame with the one before. The garish colour makes anything that isn't
// drawn anew stand out in the picture. The fixture stores a player with a painted and striped car,
// and the test takes him through the workshop, a popup, the showroom and a race, making the same
// comparison at each stop. The engine must be told after the painting and before the next frame,
// or it would have no reason to draw its targets again.
void FillWithGarishColour(GLuint buffer) {
  glBindFramebuffer(GL_FRAMEBUFFER, buffer);
  // With the scissor test on, only a part of the buffer would be cleared.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(1, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  GLint texture = 0, kind = 0, filter = 0;
  glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0,
                                        GL_FRAMEBUFFER_ATTACHMENT_OBJECT_TYPE, &kind);
  // What isn't a texture has no smaller levels to fill, so the clearing was enough.
  if (kind != GL_TEXTURE) return;
  glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0,
                                        GL_FRAMEBUFFER_ATTACHMENT_OBJECT_NAME, &texture);
  GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, GL_TEXTURE_2D, static_cast<GLuint>(texture));
  glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, &filter);
  // Clearing reaches only the attached level. The smaller ones would still hold the old picture,
  // and a loss could go unnoticed wherever the texture is drawn small.
  if (filter == GL_LINEAR_MIPMAP_LINEAR) glGenerateMipmap(GL_TEXTURE_2D);
}

void LoseTargets() {
  // OpenGL gives no list of its framebuffers, so the names from 1 to 1999 are tried. Name 0 is the
  // default framebuffer and is left out.
  constexpr GLuint kMost = 2000;
  for (GLuint buffer = 1; buffer < kMost; ++buffer)
    if (glIsFramebuffer(buffer)) FillWithGarishColour(buffer);
  // The loop leaves another framebuffer bound than the engine believes.
  CurrentTarget::Restore();
}

class Sleep : public testing::Test {
 protected:
  // He drives a car with paint and stripes of his choice.
  static AppOptions StorePlayer(Computer& computer) {
    PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
      player.GiveCar("FordMustangGT390", 0, 0, false, false);
      player.SetCurrentlySelectedCarDBKey("FordMustangGT390");
      CarGarageInstance& car = *player.GetCurrentCar();
      car.StatusOf(eUpgradeType::BODY).levelOwned = car.StatusOf(eUpgradeType::BODY).levelFitted = 4;
      car.AppliedColourIndex = 2;
      car.AppliedLiveryName = LiveryCatalogue::OfferedFor(car, false).at(1);
    });
    AppOptions options = computer.Options();
    options.Drawing = options.OnlyScreenshots = true;
    options.Quality = "low";  // in which menus come to rest
    return options;
  }

  void ExpectToWakeAsBefore(const std::string& where) {
    Draw::SetWatched(true);
    // Both ways of sparing must wake alike, so everything is lost twice at each stop.
    for (const bool inSoftware : {false, true}) {
      SamePicture::SetSpared(true, inSoftware);
      for (int i = 0; i < 4; ++i) Frame::Draw();  // by then it draws no more than it must
      const Image before = Draw::Capture();
      LoseTargets();
      Draw::TargetsLost();
      // One single frame has to bring everything back; a second one would hide what comes too
      // late.
      Frame::Draw();
      const Image after = Draw::Capture();
      // The edge of a shadow that was drawn a moment ago may move by a hair.
      int different = 0;
      // Each value in the image is compared by itself: from 100 to 125 is let pass, from 100 to
      // 126 counts as different.
      for (size_t i = 0; i < before.Pixels.size(); ++i)
        different += std::abs(before.Pixels[i] - after.Pixels[i]) > 25;
      EXPECT_EQ(different, 0) << where << (inSoftware ? ", in software" : "");
    }
    SamePicture::SetSpared(false);
  }

  Computer computer;
  // Stores the player while the members are being built, so the computer has to be declared before
  // the game.
  PlayedGame game{StorePlayer(computer)};
};

TEST_F(Sleep, ChangesNothingThatIsSeen) {
  PlayedGarage garage(game);
  ASSERT_TRUE(garage.Enter());
  // Without stripes on the car, the workshop would look right even if their texture were lost.
  ASSERT_TRUE(SceneManagerGarage::Instance()->currentCarVisuals->CurrentlyAppliedLivery);
  ExpectToWakeAsBefore("the workshop");
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"));
  ASSERT_TRUE(game.ReachPopUp());
  ExpectToWakeAsBefore("a popup");
  game.Cancel();

  PlayedDealer dealer(game);
  ASSERT_TRUE(dealer.Enter("FordGT"));
  ExpectToWakeAsBefore("the showroom");
  for (int i = 0; i < 2; ++i) game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());

  PlayedRace race(game);
  // Set before the race starts, because the player was stored with low quality.
  DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName("high");
  SceneLoadManager::RaceToShow = "RaceMultiHigh";
  race.Start(race.FirstLadderRace());
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1);
  ExpectToWakeAsBefore("the cars before the race");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().DistanceTravelled > 30; }));
  ExpectToWakeAsBefore("the race");
}

}  // namespace
