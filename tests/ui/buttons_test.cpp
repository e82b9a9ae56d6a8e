/*
 * Checks placeholder buttons that get their real button when ForceAwake runs. The fixture hands
 * out a DummyTextButton that is filled in but not yet built; a test adds what it needs, wakes it,
 * and then looks at the runtime button or sends touches through the scripted game. What the layout
 * depends on is set before ForceAwake.
 */
#include "engine/kit/text_sprite.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/icon_buttons.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/widget_fixture.h"

// SetCallback gets its method as a string, so the name listed in METHODS and the one a test passes
// have to agree.
class PressCounter : public Component {
 public:
  void OnPress() { ++Presses; }
  int Presses = 0;

  METHODS(Component, OnPress)
};
COMPONENT(PressCounter)

class ButtonsTest : public Widgets {
 protected:
  // Leaves the button unbuilt, so that a test can still move it or add parts before it calls
  // ForceAwake.
  DummyTextButton* MakeButton(VexaButtonType type, float width = 1) {
    auto* object = new SceneObject("Button", mRoot);
    object->SetLayer(mRoot->Layer());
    auto* button = object->Add<DummyTextButton>();
    button->ButtonType = type;
    button->Text = "TEXT_BUTTON_OK";
    button->Width = width;
    return button;
  }
};

TEST_F(ButtonsTest, APlaceholderBuildsItsButtonOnce) {
  DummyTextButton* button = MakeButton(VexaButtonType::Orange);
  auto* counter = mRoot->Add<PressCounter>();
  button->SetText("Too early", true, false);  // nothing to write on yet
  button->Owner()->SetLocalPosition(0.503f, 0.2f, 0);
  button->ForceAwake();
  button->SetCallback(counter, "OnPress");
  const RuntimeButton* built = button->Runtime();
  button->ForceAwake();
  EXPECT_EQ(button->Runtime(), built);
  EXPECT_EQ(button->Owner()->LocalPosition().x, 0.5f);
  EXPECT_EQ(built->Owner()->Position(), button->Owner()->Position());
  // This is the text behind the key TEXT_BUTTON_OK; nothing is left of the SetText that came too
  // early.
  EXPECT_EQ(button->GetTextSprite()->Text, "OK");
  EXPECT_EQ(built->Size().x, 1);

  // With 200 pixels to a unit, the button's 0.5 and 0.2 are 100 and 40 pixels from the middle of
  // the window at 640,360.
  mGame.Play("tap 740,400");
  mGame.Step(2);
  EXPECT_EQ(counter->Presses, 1);
  button->Show(false);
  mGame.Step(30);
  mGame.Play("tap 740,400");
  mGame.Step(2);
  EXPECT_EQ(counter->Presses, 1);
}

TEST_F(ButtonsTest, OneThatNoLongerTakesThePressIsDark) {
  DummyTextButton* button = MakeButton(VexaButtonType::Orange);
  button->ForceAwake();
  const auto isLit = [&] { return button->Runtime()->CurrentState() == BaseRuntimeControl::State::Pressed; };
  // A button 1 wide reaches from 540 to 740, so 560 and 720 are both on it, though 160 pixels
  // apart.
  mGame.Play("press 560,360");
  mGame.Step(2);
  EXPECT_TRUE(isLit());
  mGame.Play("move 720,360");  // still on it, but too far for a click
  mGame.Step(2);
  EXPECT_FALSE(isLit());
  EXPECT_TRUE(button->Runtime()->UIButton()->IsHeld());
}

// The middle and both ends of every style cover the whole width, also where a style has ends of its own.
TEST_F(ButtonsTest, EveryStyleStretches) {
  for (int type = 0; type <= static_cast<int>(VexaButtonType::GooglePlus); ++type) {
    const auto style = static_cast<VexaButtonType>(type);
    // A style without a template has nothing to build.
    if (ButtonManager::GetTemplatePath(style).empty()) continue;
    DummyTextButton* button = MakeButton(style, 1.5f);
    button->ForceAwake();
    ASSERT_NE(button->Runtime(), nullptr) << EnumName(style);
    float width = 0;
    for (const char* piece : {"graphicLeft", "graphicMiddle", "graphicRight"})
      width += button->Runtime()->Owner()->FindBelow(piece)->Get<Sprite>()->Width();
    EXPECT_NEAR(width, 1.5f, 1e-5) << EnumName(style);
  }
}

TEST_F(ButtonsTest, IconsStandBesideTheText) {
  // Icon and Text are the x expected for each. A small icon at -0.35 ends at -0.45, inside the
  // button's edge at -0.5; a big one at -0.42 stands out by 0.02.
  struct Case {
    bool Big, Right;
    float Icon, Text;
  };
  // The button is 1 wide, the icon 0.2.
  for (const Case& each : {Case{false, false, -0.35f, -0.1f}, Case{false, true, 0.35f, 0.1f},
                           Case{true, false, -0.42f, 0.04f}, Case{true, true, 0.42f, -0.04f}}) {
    DummyTextButton* button = MakeButton(VexaButtonType::Green);
    auto* icon = (new SceneObject("Icon", button->Owner()))->Add<Sprite>();
    icon->SetSize(0.2f, 0.2f);
    // The fields are found by name and cast by hand, so the compiler can't tell when a type here
    // differs from the declared one.
    auto* layout = button->Add<IconTextButton>();
    *static_cast<Ref<DummyTextButton>*>(layout->Field("Button")) = button;
    *static_cast<Ref<Sprite>*>(layout->Field("Icon")) = icon;
    *static_cast<bool*>(layout->Field("DefaultPositionBig")) = each.Big;
    *static_cast<bool*>(layout->Field("IconRightOfText")) = each.Right;
    button->ForceAwake();
    mGame.Step();
    EXPECT_NEAR(icon->Owner()->LocalPosition().x, each.Icon, 1e-5);
    EXPECT_NEAR(button->GetTextSprite()->Owner()->LocalPosition().x, each.Text, 1e-5);
  }
}
