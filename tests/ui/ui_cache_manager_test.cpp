/*
 * Takes copies of templates out of the cache, hands them back singly or all at once, and checks
 * which of them are given out again. The base fixture has built the UI before the cache makes its
 * instances. A Ref that reads null shows that its object is destroyed.
 */
#include "ui/controls/ui_cache_manager.h"

#include "ui/controls/runtime_button.h"
#include "ui/widget_fixture.h"

class UICacheManagerTest : public Widgets {
 protected:
  UICacheManagerTest() {
    UICacheManager::Create();
    Cache()->CreateInstances();
  }
  static UICacheManager* Cache() { return UICacheManager::Instance(); }
};

// There is one buckle beforehand.
TEST_F(UICacheManagerTest, TakesBackWhatAPoolGaveAndDestroysTheRest) {
  mGame.ExpectError("Misc/Nothing");
  const Ref<SceneObject> pooled = Cache()->GetItem("Misc/Buckle", false);
  const Ref<SceneObject> fresh = Cache()->GetItem("Misc/Buckle", false);
  pooled->SetParent(mRoot);
  // The fresh copy goes back while the pool's place is still free, so it is turned away for its
  // origin and not for lack of room.
  Cache()->ReleaseItem(fresh);
  Cache()->ReleaseItem(pooled);
  mGame.Step();
  EXPECT_EQ(fresh.Get(), nullptr);
  ASSERT_NE(pooled.Get(), nullptr);
  EXPECT_FALSE(pooled->IsActive());
  EXPECT_EQ(Cache()->GetItem("Misc/Buckle", false), pooled.Get());
  EXPECT_TRUE(pooled->IsActive());

  Cache()->DestroyInstances();
  const Ref<SceneObject> alone = Cache()->GetItem("Misc/Buckle", false);
  Cache()->ReleaseItem(alone);
  mGame.Step();
  EXPECT_EQ(alone.Get(), nullptr);
  EXPECT_NE(pooled.Get(), nullptr);  // its holder still has it
  EXPECT_EQ(Cache()->GetItem("Misc/Nothing"), nullptr);
}

TEST_F(UICacheManagerTest, GetsCopiesBackAtAChangeOfScreen) {
  const auto take = [] { return Cache()->GetItem("RuntimeButtons/FancySmallGreen"); };  // of three
  const Ref<SceneObject> kept = take(), lost = take();
  kept->Get<RuntimeButton>()->SetCallback(kept->Get<RuntimeButton>(), "OnPress");
  kept->SetParent(mRoot);
  // One of the three dies while it is out, so two are left, and the two takes below must get both,
  // in either order.
  DestroyNow(lost);
  Cache()->ReleaseAutoItems();
  EXPECT_FALSE(kept->IsActive());
  EXPECT_FALSE(kept->IsBelow(mRoot));
  const SceneObject* first = take();
  const SceneObject* second = take();
  EXPECT_TRUE(first == kept.Get() || second == kept.Get());
  EXPECT_NE(first, second);
}
