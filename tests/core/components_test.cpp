#include <gtest/gtest.h>

#include "core/disable_on_awake.h"
#include "core/singleton.h"
#include "engine/base/log.h"

class Announcer : public Singleton<Announcer> {};
COMPONENT(Announcer)

TEST(Singleton, IsTheFirstOneUntilThatIsDestroyed) {
  EXPECT_FALSE(Announcer::Instantiated());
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
  EXPECT_TRUE(log.Contains("Multiple instantiations of Announcer"));
  DestroyNow(second);
  EXPECT_EQ(&Announcer::Instance(), announcer);
  DestroyNow(first);
  EXPECT_FALSE(Announcer::Instantiated());
}

TEST(DisableOnAwake, SwitchesItsObjectOff) {
  SceneObject* object = new SceneObject("Later");
  object->Add<DisableOnAwake>();
  EXPECT_FALSE(object->IsActive());
}
