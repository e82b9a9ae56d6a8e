/*
 * Checks the translated texts against the space and the story they have to fit. Each test runs
 * once per language, with that language loaded before the interface is built. One shows the popups
 * of the real records and looks at the letter sizes that result, one measures labels against the
 * width of a tile, and one compares two texts with each other.
 */
#include <gtest/gtest.h>

#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"

namespace {

// Letters get smaller until a text has room; these are still easy to read.
constexpr float kSmallest = 0.1f;

class Texts : public testing::TestWithParam<const char*> {
 protected:
  Texts() {
    // The language has to be in place before the texts are loaded, and the texts before the
    // interface is built.
    setenv("LANGUAGE", GetParam(), 1);
    LocalisationManager::OnAssetSystemLoad();
    BuildTemplate("UI");
    mGame.Step();
  }
  TestGame mGame;
};

}  // namespace

TEST_P(Texts, HaveRoomInEveryPopup) {
  // Some records can't be shown here, and the errors they log are announced beforehand.
  mGame.ExpectError("PopUpTemplates/FeatureCar");
  mGame.ExpectError("PopUpTemplates/ManufacturerFeature");
  mGame.ExpectError("Nothing shows");
  for (const char* file :
       {"Accounts", "Common", "Deliveries", "FeatureCars", "Home", "Offers", "Prizes", "Shop", "Upgrades"}) {
    const auto records = Content::ReadObject("popups/" + std::string(file) + ".json");
    ASSERT_TRUE(records) << file;
    for (const auto& [name, record] : records->Keys()) {
      const std::string path = std::string(file) + "/" + name;
      const Ref<PopUpManager> manager = PopUpManager::Instance();
      const PopUp popUp = PopUp::Named(path);
      if (popUp.IsProfileRestore || !manager->TryShowPopUp(popUp))
        continue;  // they need more than their record
      // Gives the dialogue a frame to settle before the letters are measured.
      mGame.Step();
      for (const TextSprite* text : manager->PopUpScreenInstance()->Owner()->GetAllBelow<TextSprite>())
        EXPECT_GE(text->CharacterSize, kSmallest) << path << ": " << text->Text;
      manager->KillPopUp();
      mGame.Step();
    }
  }
}

// On the narrowest screens, five of them stand beside each other.
TEST_P(Texts, HaveRoomOnTheTilesOfTheHomeScreen) {
  // The screen is 3.6 * 4 / 3 = 4.8 units across. A fifth of that is 0.96, and 0.90 remains
  // between the edges.
  constexpr float kWidth = 3.6f * 4 / 3 / 5, kEdges = 0.06f;
  const Ref label = BuildTemplate("ListItems/BasicMenuListItem")->FindBelow("text")->Get<TextSprite>();
  for (const char* text : {"TEXT_MENU_ICON_MYPROFILE", "TEXT_MENU_ICON_LEADERBOARDS",
                           "TEXT_MENU_ICON_ACHIEVEMENTS", "TEXT_HEADING_OPTIONS", "TEXT_MENU_ICON_NEXT"})
    EXPECT_LT(label->WidthOf(ToUpper(LocalisationManager::Translate(text))), kWidth - kEdges) << text;
}

// Who remembers the line from the first district knows it before the agent does.
TEST_P(Texts, RepeatTheClueWordForWordAtTheEnd) {
  const std::string ending = LocalisationManager::Translate("TEXT_ENDTWIST_2");
  // The clue is what follows the first full stop and blank: of "One. Two" it would be "Two".
  const std::string clue = ending.substr(ending.find(". ") + 2);
  EXPECT_NE(LocalisationManager::Translate("TEXT_CHATTER_T1_C3_PRERACE").find(clue), std::string::npos)
      << clue;
}

INSTANTIATE_TEST_SUITE_P(Languages, Texts, testing::Values("en", "de", "es", "fr", "it"));
