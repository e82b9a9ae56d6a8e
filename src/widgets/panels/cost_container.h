// The price box of the screens on which the player buys: the template "CommonUI/CostContainer". It is 1.32 wide,
// its lower edge lies 0.52 below its object, and it grows upwards with what it holds, to about 0.6 above.
#pragma once

#include "engine/object/component.h"
#include "ui/controls/base_runtime_control.h"

class DummyTextButton;
class Sprite;
class TextSprite;
class WindowPaneBatched;

class CostContainer : public Component {
 public:
  using State = BaseRuntimeControl::State;
  CLASS_ENUM(SizeMode, Big, Small, SmallDoubleTitle, None)

  // ---- Layouts. Each sets all that it shows. What isn't `translated` is a text id.
  // A button for each price that isn't 0; without any, one that says "free" and calls the method for cash.
  void SetForCost(int cash, int gold, const std::string& title, Component* target,
                  const std::string& methodCash, const std::string& methodGold, bool translateTitle);
  void SetForText(const std::string& centre, bool translated, Vector3 offset = Vector3(0));
  void SetForAction(const std::string& title, bool titleTranslated, const std::string& buttonText,
                    bool buttonTranslated, State state, Component* target, const std::string& method);
  void SetForAction(const std::string& title, bool titleTranslated, const std::string& centre,
                    bool centreTranslated, const std::string& buttonText, bool buttonTranslated, State state,
                    Component* target, const std::string& method);
  void SetTitleText(const std::string& text, Vector3 offset);
  void Show(bool show);
  SizeMode Size() const { return mLastSize; }

  // ---- Labels at the prices
  void ShowDiscountLabel(bool show);  // they come with the next layout, and go at once
  void SetDiscountLabelText(const std::string& text, bool translated);
  void SetupDiscountStickers(SizeMode size);

  // ---- Buttons: the blue one is for an action, the black ones for prices
  void SetUpBlueButton(const std::string& text, State state, bool translated);
  void SetUpBlackButtons(const std::string& text, State state, bool translated);
  void SetUpBlackButtons(const std::string& text, State state, const std::string& textTop, State stateTop,
                         bool translated);
  void SetBlueButtonCallback(Component* target, const std::string& method);
  void SetBlackButtonCallback(Component* target, const std::string& methodBottom);
  void SetBlackButtonCallback(Component* target, const std::string& methodBottom,
                              const std::string& methodTop);
  void DisableBlackButtons();
  void SetCostButtonState(State state);  // what is hidden stays so
  static void SetButtonStateSafe(DummyTextButton* button, State state);
  void PressDefaultButton();  // cash before gold

  Ref<DummyTextButton> BlueButton, BlackButtonTop, BlackButtonBot;
  Ref<TextSprite> uiTxtGold, uiTxtCash, uiTxtTitle, uiTxtCentre;

 private:
  void OnCreate() override;
  void OnStart() override { SetupDiscountStickers(mLastSize); }
  void OnLateFrame() override;
  void ShowCentre(const std::string& text, Vector3 position);
  SizeMode SmallSize() const;
  void ShowPrices(int cash, int gold);

  Ref<WindowPaneBatched> Pane;
  Ref<Sprite> discountLabelTop, discountLabelBottom;
  Ref<TextSprite> labelTextTop, labelTextBottom;
  Vector3 uiTxtCentreOrPos{0, -0.17f, -0.1f}, uiTxtCentreDeliverPos{0, 0.25f, -0.1f},
      uiTxtCentreTextOnlyPos{0, -0.31f, -0.1f}, uiTxtTitleDefaultPos{0, 0.48f, -0.1f};

  bool mLabelIsOn = false;
  SizeMode mLastSize = SizeMode::None;

  FIELDS(Component, BlueButton, BlackButtonTop, BlackButtonBot, uiTxtGold, uiTxtCash, uiTxtTitle, uiTxtCentre,
         Pane, discountLabelTop, discountLabelBottom, labelTextTop, labelTextBottom, uiTxtCentreOrPos,
         uiTxtCentreDeliverPos, uiTxtCentreTextOnlyPos, uiTxtTitleDefaultPos)
};
