#include "engine/object/frame.h"
#include "ui/lists/horizontal_list.h"
#include "ui/lists/list_item.h"
#include "ui/lists/static_list.h"
#include "ui/ui_fixture.h"

class TestItem : public ListItem {
 public:
  void Press() {
    _iHaveThePressedLock = TouchManager::TryAndGetCarouselPressedLock();
    InvokeTapEvent();
  }
  void SetFractionToBeingCurrentlySelected(float fraction) override { Fraction = fraction; }
  float Fraction = 0;
};
COMPONENT(TestItem)

class Lists : public UiFixture, public PlainObject {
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
  // A finger that moves by this many pixels, a bit in each frame, and then rests before it lifts.
  void Drag(int pixels, const std::string& seconds) {
    mGame.Play("drag 640,360 " + std::to_string(640 + pixels) + ",360 " + seconds + "s");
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
  mGame.Play("flick 640,360 770,360");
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
  Drag(-100, "0.2");
  EXPECT_TRUE(dragged);
  EXPECT_FALSE(list->IsBeingDragged());
  TouchManager::Instance()->SetGesturesEnabled(true);
  mGame.Step(30);
  mItems[3]->Press();
  EXPECT_EQ(mPressed, mItems[3]);
}

// A fast finger takes the row to its next item as its drag begins, and a screen may have something to say about it.
TEST_F(Lists, ADragEndsWhenItsFirstStepSwitchesGesturesOff) {
  auto* list = MakeList<HorizontalList>(5);
  list->OnSelectionChangeEvent.Add(
      Callback<ListItem*>(list, [](ListItem*) { TouchManager::Instance()->SetGesturesEnabled(false); }));
  mGame.Play("press 640,360\n+1 move 500,360\n+1 move 450,360\n+1 release");
  EXPECT_EQ(list->SelectedIndex(), 1);
  EXPECT_FALSE(list->IsBeingDragged());
}

// The row is drawn under the finger in every frame, at any frame rate.
TEST_F(Lists, ARowFollowsTheFinger) {
  auto* list = MakeList<HorizontalList>(5);
  list->SetSelectedIndex(3);
  mGame.Step(60);
  mGame.Play("press 640,360\nmove 700,360");
  mGame.Step();
  for (int x = 705; x < 900; x += 5) {
    const float before = X(0);
    mGame.Play("move " + std::to_string(x) + ",360");
    EXPECT_NEAR(X(0) - before, 0.025f, 1e-4) << x;
  }
}

// It springs smoothly, too, and doesn't jump when it is caught on its way.
TEST_F(Lists, ARowIsCaughtWhereItIs) {
  auto* list = MakeList<HorizontalList>(5);
  list->SetSelectedIndex(4);
  float last = X(0);
  InputScript player("8 drag 640,360 700,360 0.2s");
  while (!player.IsDone()) {
    player.Step(1.0 / 60.0);
    mGame.Step();
    EXPECT_LT(std::fabs(X(0) - last), 0.5f);
    last = X(0);
  }
  mGame.Step(60);
  EXPECT_EQ(X(4), 0);
  EXPECT_FALSE(list->IsMoving());
}

// A finger that lifts while it is moving leaves no item half lit.
TEST_F(Lists, OneItemIsInTheMiddleAfterADrag) {
  auto* list = MakeList<HorizontalList>(5);
  list->SetSelectedIndex(2);
  mGame.Step(60);
  mGame.Play("press 640,360\nmove 700,360\nmove 740,360\nmove 760,360\nrelease 800,360");
  mGame.Step(60);
  for (int i = 0; i < 5; ++i)
    EXPECT_EQ(mItems[static_cast<size_t>(i)]->Fraction, i == list->SelectedIndex() ? 1 : 0) << i;
}

TEST_F(Lists, AFifthOfTheScreenStaysOne) {
  auto* list = MakeList<HorizontalList>(5);
  list->DesiredMenuItemWidth = -1;
  mGame.Play("resize 1000x750");
  mGame.Step();
  EXPECT_NEAR(X(1), 0.96f, 1e-5);
  mGame.Play("resize 1280x720");
  mGame.Step();
  EXPECT_NEAR(X(1), 1.28f, 1e-5);
}
