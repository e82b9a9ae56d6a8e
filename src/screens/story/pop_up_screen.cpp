/*
 * Fills its texts, picture and buttons from the shared content each time it is activated, so
 * InitScreen has to come before the push or swap. A press then runs the matching action from that
 * same content.
 */
#include "screens/story/pop_up_screen.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(PopUpScreen)

PopUpScreen::Content PopUpScreen::sContent;

static void SetUp(DummyTextButton& button, const Callback<>& action, const std::string& text) {
  if (action) button.SetText(text, false, true);
  button.SetCurrentState(action ? BaseRuntimeControl::State::Active : BaseRuntimeControl::State::Hidden);
}

void PopUpScreen::OnActivate(bool) {
  const auto inCapitals = [](const std::string& id) {
    return ToUpper(LocalisationManager::TranslateUnless(false, id));
  };
  Title->Text = sContent.TitleTranslated ? sContent.Title : inCapitals(sContent.Title);
  LocalisationManager::AdjustText(*Title, Body->MaxWidth);
  Body->Text = LocalisationManager::TranslateUnless(sContent.BodyTranslated, sContent.Body);
  Caption->Text = inCapitals(sContent.Caption);
  // Without a graphic, the picture that Character already has stays.
  if (!sContent.Graphic.empty()) Character->Picture = PopUpManager::GetAdvisorTexture(sContent.Graphic);
  SetUp(*BlueButton, sContent.BlueButtonAction, sContent.BlueButtonText);
  SetUp(*BlackButton, sContent.BlackButtonAction, sContent.BlackButtonText);
  // The index follows the order of the list: 0 is the blue button, 1 the black one.
  Chooser->Offer({BlueButton, BlackButton}, sContent.IsBlueHarmless ? 0 : 1, true);
}
