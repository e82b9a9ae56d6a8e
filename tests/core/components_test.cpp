/*
 * Checks which instance the singleton bases hand out as components come and go, and what two small
 * components do to their objects. Adding a component registers it and DestroyNow takes it away at
 * once, so the order of these calls decides what IfThere returns. The text test needs the platform
 * and the table in place before Frame::Run lets the components work.
 */
#include <gtest/gtest.h>

#include "core/singleton.h"
#include "core/spare/disable_on_awake.h"
#include "engine/base/log.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/frame.h"
#include "platform/base_platform.h"
#include "texts/auto_translate_glint_sprite_text.h"
#include "texts/localisation_manager.h"

class Announcer : public Singleton<Announcer> {};
COMPONENT(Announcer)

TEST(Singleton, IsTheFirstOneUntilThatIsDestroyed) {
  EXPECT_FALSE(Announcer::IfThere());
  try {
    Announcer::Instance();
    FAIL();
  } catch (const std::logic_error& error) {
    EXPECT_STREQ(error.what(), "No Announcer instance set");
  }
  LogCapture log;
  SceneObject* first = new SceneObject("First");
  SceneObject* second = new SceneObject("Second");
  Announcer* announcer = first->Add<Announcer>();
  second->Add<Announcer>();
  // The second instance is reported in the log but neither throws nor takes over.
  EXPECT_TRUE(log.Contains("Multiple instantiations of Announcer"));
  DestroyNow(second);
  EXPECT_EQ(&Announcer::Instance(), announcer);
  DestroyNow(first);
  EXPECT_FALSE(Announcer::IfThere());
}

class Flagman : public FirstMade<Flagman> {};
class Floodlight : public LastMade<Floodlight> {};
COMPONENT(Flagman)
COMPONENT(Floodlight)

TEST(Singleton, OfSeveralTheFirstOrTheLastOneCounts) {
  const auto make = [] {
    auto* object = new SceneObject("Place");
    object->Add<Flagman>();
    object->Add<Floodlight>();
    return object;
  };
  // Gives null for a missing instance, so that both cases compare as plain pointers.
  const auto ownerOf = [](const auto& found) { return found ? found->Owner() : nullptr; };
  SceneObject *first = make(), *second = make();
  EXPECT_EQ(ownerOf(Flagman::IfThere()), first);
  EXPECT_EQ(ownerOf(Floodlight::IfThere()), second);
  // The first object still has a Floodlight, but it was displaced when the later one was made and
  // isn't brought back.
  DestroyNow(second);
  EXPECT_EQ(ownerOf(Floodlight::IfThere()), nullptr) << "nobody comes back";
  second = make();
  // The remade second object has a Flagman too, which didn't count because the first was there. It
  // stays passed over, so the place is free for the next one made.
  DestroyNow(first);
  EXPECT_EQ(ownerOf(Flagman::IfThere()), nullptr) << "nobody moves up";
  first = make();
  EXPECT_EQ(ownerOf(Flagman::IfThere()), first);
  EXPECT_EQ(ownerOf(Floodlight::IfThere()), first);
}

TEST(DisableOnAwake, SwitchesItsObjectOff) {
  SceneObject* object = new SceneObject("Later");
  object->Add<DisableOnAwake>();
  EXPECT_FALSE(object->IsActive());
}

TEST(LocalisedText, TranslatesAndRestylesItsSprite) {
  struct Italian : BasePlatform {
    std::string GetLanguages(int) override { return "it"; }
  };
  BasePlatform::SetActivePlatform(std::make_unique<Italian>());
  LocalisationManager::LoadTable(R"({"Translations":{"TEXT_A":"perché no"}})");

  auto* object = new SceneObject("Title");
  auto* title = object->Add<TextSprite>();
  title->Text = "TEXT_A";
  auto* translate = object->Add<AutoTranslateGlintSpriteText>();
  *static_cast<int*>(translate->Field("TextAdjustment")) = 1;
  // This name has no entry in the table and must come through unchanged, capitals included. The
  // object after it has no sprite at all, which the component must survive.
  auto* named = new SceneObject("Name");
  named->Add<TextSprite>()->Text = "Ann";
  named->Add<AutoTranslateGlintSpriteText>();
  (new SceneObject("Empty"))->Add<AutoTranslateGlintSpriteText>();
  Frame::Run(0.01);
  // The accented letter is capitalised too, which a conversion byte by byte would miss.
  EXPECT_EQ(title->Text, "PERCHÉ NO");
  EXPECT_EQ(named->Get<TextSprite>()->Text, "Ann");

  const float width = title->Width();
  // Room to spare leaves the text as it is; AdjustText narrows but doesn't stretch.
  LocalisationManager::AdjustText(*title, width * 2);
  EXPECT_EQ(title->Width(), width);
  LocalisationManager::AdjustText(*title, width / 2);
  EXPECT_NEAR(title->Width(), width / 2, 0.001f);
}
