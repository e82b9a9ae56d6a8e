/*
 * Tests buttons, a number changer and a text list as they are built by their placeholders. A
 * placeholder is filled in and then woken, which creates the runtime control; from there the tests
 * press it, change its state or set its value. The controls call a method of a counting component
 * by its name, and the fixture reads and resets that count after one step. Some behaviour spans
 * several controls, such as the short time in which a second press isn't taken, so the tests space
 * their presses with care.
 */
#include "engine/kit/button.h"
#include "engine/kit/text_sprite.h"
#include "race_scene/race/pause_game.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/dummy_value_selectors.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/controls/value_selectors.h"
#include "ui/widget_fixture.h"

class ControlOwner : public Component {
 public:
  void OnTold() { ++Told; }
  int Told = 0;

  // Lists the method so that a control can find it by the string "OnTold".
  METHODS(Component, OnTold)
};
COMPONENT(ControlOwner)

class RuntimeControls : public Widgets {
 protected:
  // The root belongs to the base class and therefore exists before this member is initialised.
  RuntimeControls() : mOwner(mRoot->Add<ControlOwner>()) {}
  template <class T>
  T* Make() {
    auto* object = new SceneObject("Control", mRoot);
    object->SetLayer(mRoot->Layer());
    return object->Add<T>();
  }
  RuntimeTextButton* MakeButton(float width) {
    auto* placeholder = Make<DummyTextButton>();
    placeholder->Text = "TEXT_BUTTON_OK";
    placeholder->Width = width;
    placeholder->SetCallback(mOwner, "OnTold");
    // Waking builds the runtime button from the placeholder, so text, width and callback have to
    // be set by now.
    placeholder->ForceAwake();
    return placeholder->RuntimeText();
  }
  // How often the owner was called since it was last asked.
  int Told() {
    // The step lets a press that is still under way reach the owner before the count is taken and
    // set back to 0.
    mGame.Step();
    return std::exchange(mOwner->Told, 0);
  }

  ControlOwner* mOwner;
};

TEST_F(RuntimeControls, OnePressCountsInAThirdOfASecond) {
  RuntimeButton *first = MakeButton(1), *second = MakeButton(1), *eager = MakeButton(1);
  eager->EnableFeatureCreepFridayHack();
  first->OnPress();
  // The lock is shared: a press on one button also blocks the other.
  second->OnPress();
  EXPECT_EQ(Told(), 1);
  // This button is exempt, both from the lock the first press left and from its own.
  eager->OnPress();
  eager->OnPress();
  EXPECT_EQ(Told(), 2);
  // Twenty steps are a third of a second, just enough for the lock to end.
  mGame.Step(20);
  second->OnPress();
  EXPECT_EQ(Told(), 1);
  ASSERT_FALSE(PauseGame::Pause(false));
  // After the call above both presses count, though no step lies between them.
  first->OnPress();
  first->OnPress();
  EXPECT_EQ(Told(), 2);
}

TEST_F(RuntimeControls, AButtonMayBeAsWideAsItsLabel) {
  // A width of -1 stands for as wide as the label needs, with some room around it.
  const RuntimeTextButton* button = MakeButton(-1);
  const SceneObject* placeholder = button->Owner()->Parent();
  EXPECT_GT(button->Size().x, button->GetTextSprite()->Width());
  // It ends where its placeholder stands.
  EXPECT_NEAR(button->Owner()->Position().x + button->Size().x / 2, placeholder->Position().x, 1e-5);
}

TEST_F(RuntimeControls, ADisabledButtonTakesNoPress) {
  RuntimeTextButton* button = MakeButton(1);
  button->OnActivate();
  mGame.Step();
  // Kept to show that the disabled look is undone exactly, not just changed again.
  const Colour normal = button->GetTextSprite()->Tint;
  button->SetCurrentState(BaseRuntimeControl::State::Disabled);
  mGame.Play("tap 640,360");
  EXPECT_EQ(Told(), 0);
  EXPECT_NE(button->GetTextSprite()->Tint, normal);
  button->SetCurrentState(BaseRuntimeControl::State::Active);
  EXPECT_EQ(button->GetTextSprite()->Tint, normal);
  mGame.Play("tap 640,360");
  EXPECT_EQ(Told(), 1);
}

// One that is built when its screen has long been shown, too.
TEST_F(RuntimeControls, AButtonFromTheCacheIsAsGoodAsNew) {
  using State = BaseRuntimeControl::State;
  UICacheManager::Create();
  // The cache has to be filled before the first button is made, or that one wouldn't come from it.
  UICacheManager::Instance()->CreateInstances();
  RuntimeTextButton* button = MakeButton(1);
  const SceneObject* label = button->GetTextSprite()->Owner();
  const Vector3 place = label->LocalPosition();
  for (State leftAs : {State::Hidden, State::Disabled}) {
    // Spoils what a later user could notice: the exemption from the lock, the alpha, the state and
    // the activation.
    button->EnableFeatureCreepFridayHack();
    button->SetAlpha(0);
    button->SetCurrentState(leftAs);
    button->OnDeactivate();
    UICacheManager::Instance()->ReleaseAutoItems();
    // The same pointer proves that the button was reused; otherwise the checks below would pass
    // for a new one.
    ASSERT_EQ(MakeButton(1), button);
    EXPECT_EQ(button->CurrentState(), State::Active);
    EXPECT_TRUE(label->IsActive());
    EXPECT_EQ(label->LocalPosition(), place);
    EXPECT_EQ(button->Owner()->FindBelow("graphicMiddle")->Get<Sprite>()->Tint.A, 1);
    mGame.Step(30);
    button->OnPress();
    // Only one of the two presses may count, so the exemption from the earlier use is gone.
    button->OnPress();
    EXPECT_EQ(Told(), 1);
  }
}

TEST_F(RuntimeControls, ANumberSteps) {
  auto* placeholder = Make<DummyNumberChangerButton>();
  placeholder->ScriptWithMethodToInvoke = mOwner;
  placeholder->ValueChangedMethodToInvoke = "OnTold";
  placeholder->ForceAwake();
  RuntimeNumberChangerButton* number = placeholder->Runtime();
  const auto text = [&] { return number->Owner()->GetBelow<TextSprite>()->Text; };
  EXPECT_NEAR(number->Size().x, 1.28f, 1e-5);
  EXPECT_EQ(text(), "1.250");
  // The starting value isn't reported, unlike the first choice of a text list.
  EXPECT_EQ(Told(), 0);
  number->OnUp();
  EXPECT_EQ(text(), "1.251");
  EXPECT_EQ(Told(), 1);
  number->SetCurrentValue(7);
  // Whatever lies beyond the upper end is brought back to 1.500.
  number->OnUp();
  EXPECT_EQ(text(), "1.500");
}

TEST_F(RuntimeControls, ATextIsChosen) {
  auto* placeholder = Make<DummyTextListButton>();
  placeholder->ScriptWithMethodToInvoke = mOwner;
  placeholder->IndexChangedMethodToInvoke = "OnTold";
  placeholder->ListValues = {"Low", "Medium", "High"};
  placeholder->ForceAwake();
  RuntimeTextListButton* list = placeholder->Runtime();
  const std::vector<Button*> arrows = list->Owner()->GetAllBelow<Button>();
  // Writes an arrow only where it can be pressed: at the first of three choices this gives "Low
  // >".
  const auto state = [&] {
    std::string text = list->Owner()->GetBelow<TextSprite>()->Text;
    if (arrows[0]->State() != ButtonState::Disabled) text = "< " + text;
    if (arrows[1]->State() != ButtonState::Disabled) text += " >";
    return text;
  };
  EXPECT_EQ(Told(), 1);  // of the first choice
  EXPECT_EQ(state(), "Low >");
  mGame.Play("tap UpButton");
  EXPECT_EQ(state(), "< Medium >");
  EXPECT_EQ(Told(), 1);
  list->OnRight();
  EXPECT_EQ(state(), "< High");
  // The arrows stop at the ends, but an index set directly wraps round: 3 becomes 0 and -1 becomes
  // 2.
  list->SetCurrentIndex(3);
  EXPECT_EQ(state(), "Low >");
  list->SetCurrentIndex(-1);
  EXPECT_EQ(list->IndexOfCurrentValue(), 2);
}
