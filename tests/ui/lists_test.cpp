#include "engine/object/frame.h"
#include "ui/horizontal_list.h"
#include "ui/list_item.h"
#include "ui/static_list.h"
#include "ui/ui_fixture.h"

class TestItem : public ListItem {
 public:
  void Press() {
    _iHaveThePressedLock = TouchManager::TryAndGetCarouselPressedLock();
    InvokeTapEvent();
  }
};
COMPONENT(TestItem)

class Lists : public UiFixture {
 protected:
  template <class T>
  T* MakeList(int count) {
    T* list = (new SceneObject("List"))->template Add<T>();
    for (int i = 0; i < count; ++i) {
      mItems.push_back((new SceneObject("Item"))->Add<TestItem>());
      list->AddItem(mItems.back());
    }
    list->OnItemPressedEvent.Add(this, &Lists::Pressed);
    list->OnActivate();
    list->MarkAllItemsAdded();
    return list;
  }
  void Pressed(ListItem* item) { mPressed = item; }
  float X(int index) const { return mItems[static_cast<size_t>(index)]->Owner()->LocalPosition().x; }
  // A finger that moves by this many pixels, a bit in each frame.
  void Drag(float pixels, int frames) {
    mGame.Play("drag 640,360 " + std::to_string(640 + pixels) + ",360 " + std::to_string(frames));
  }

  std::vector<TestItem*> mItems;
  ListItem* mPressed = nullptr;
};

TEST_F(Lists, AFixedRowStandsAroundTheMiddle) {
  MakeList<StaticList>(4);
  EXPECT_NEAR(X(0), -1.35f, 1e-5);
  EXPECT_NEAR(X(1), -0.45f, 1e-5);
  EXPECT_NEAR(X(3), 1.35f, 1e-5);
  mItems[2]->Press();
  EXPECT_EQ(mPressed, mItems[2]);
  mPressed = nullptr;
  mItems[1]->Press();  // too soon after the other
  EXPECT_EQ(mPressed, nullptr);
}

TEST_F(Lists, ACarouselSpringsToTheItemThatWasTapped) {
  auto* list = MakeList<HorizontalList>(5);
  EXPECT_EQ(X(0), 0);
  EXPECT_NEAR(X(2), 1.8f, 1e-5);
  mItems[2]->Press();
  EXPECT_EQ(list->SelectedIndex(), 2);
  mGame.Step();
  EXPECT_GT(X(2), 1.0f);  // nothing jumps
  mGame.Step(60);
  EXPECT_EQ(X(2), 0);
  list->SetSelectedIndex(7);
  EXPECT_EQ(list->SelectedIndex(), 4);  // too few to go round
}

TEST_F(Lists, ALongCarouselGoesRound) {
  auto* list = MakeList<HorizontalList>(12);
  ASSERT_TRUE(list->ShouldApplyCarouselBehaviour());
  EXPECT_NEAR(X(11), -0.9f, 1e-5);
  list->SetSelectedIndex(-1);
  EXPECT_EQ(list->SelectedIndex(), 11);
  list->SetSelectedIndex(12);
  EXPECT_EQ(list->SelectedIndex(), 0);
}

TEST_F(Lists, ADragStepsOnceWithItsFlick) {
  auto* list = MakeList<HorizontalList>(5);
  list->SetSelectedIndex(2);
  mGame.Step(60);
  Drag(130, 12);
  EXPECT_EQ(list->SelectedIndex(), 1);
  mGame.Step(60);
  EXPECT_FALSE(list->IsMoving());
  EXPECT_EQ(X(1), 0);
}

TEST_F(Lists, ADragEndsWhenGesturesGoOff) {
  auto* list = MakeList<HorizontalList>(5);
  bool dragged = false;
  // A popup that opens while the finger is down.
  GestureEventSystem::Instance()->DragUpdate.Add(Callback<GenericTouch>(list, [&](GenericTouch) {
    dragged = list->IsBeingDragged();
    TouchManager::Instance()->SetGesturesEnabled(false);
  }));
  Drag(-100, 10);
  EXPECT_TRUE(dragged);
  EXPECT_FALSE(list->IsBeingDragged());
  TouchManager::Instance()->SetGesturesEnabled(true);
  mGame.Step(30);
  mItems[3]->Press();
  EXPECT_EQ(mPressed, mItems[3]);
}
