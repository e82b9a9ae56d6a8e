/*
 * Finds the template for each screen and sets the background that the live one asks for, before
 * the base class goes on with its setup. It also answers whether a switch is pending, and turns
 * the rows of a carousel screen off while a popup covers them.
 */
#include "ui/stack/vexa_screen_manager.h"

#include "core/scene/template_placeholder.h"
#include "engine/base/at_start.h"
#include "engine/kit/sprite.h"
#include "handover/frontend.h"
#include "ui/backgrounds/menu_gradient_background.h"
#include "ui/backgrounds/smoke_background.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

COMPONENT(VexaScreenManager)

namespace {

// A list below a popup hears nothing.
void SetCarousels(bool areCovered) {
  using State = BaseRuntimeControl::State;
  // Nothing happens when the live screen has no carousels or there is no manager. Uncovering makes
  // every row active, whatever its state was before.
  if (auto* screen = VexaScreenManager::Live<VexaCarouselScreen>())
    screen->SetStateOfLists(areCovered ? State::Disabled : State::Active);
}

}  // namespace

AT_START {
  Ask::IsScreenChanging.AnswerWith([] {
    // The question may come before a manager exists; the answer is then no.
    const Ref screens = VexaScreenManager::IfThere();
    return screens && screens->CurrentState() == ScreenManager::State::SCREEN_WILL_CHANGE;
  });
  PopUpManager::ScreenCovered.Add(&SetCarousels);
}

Asset<Template> VexaScreenManager::GetScreenTemplate(ScreenKey id) {
  // The template's path follows from the name of the key: Splash leads to "Screens/SplashScreen".
  // Renaming a screen means renaming its template as well.
  return Assets::Load<Template>("Screens/" + EnumName(id) + "Screen");
}

VexaScreen* VexaScreenManager::ActiveVexaScreen() const {
  return dynamic_cast<VexaScreen*>(ActiveScreen());
}

float VexaScreenManager::GetHeightOfCurrentScreensUI(bool biggestOnly) const {
  const auto* screen = dynamic_cast<VexaCarouselScreen*>(ActiveScreen());
  // These two screens count as having no height, even with their rows shown.
  if (!screen || CurrentScreen() == ScreenID::Shop || CurrentScreen() == ScreenID::CarSelect) return 0;
  return screen->GetCurrentHeightOfCarousels(biggestOnly);
}

// Every layer present is either shown or hidden on each call, so nothing of the last screen's
// background stays behind. A layer that isn't set is passed over.
void VexaScreenManager::SetupBackground(BackgroundType type, const Asset<Material>& tiledMaterial,
                                        float splitFromRight, const Asset<Material>& tiledMaterialRight) {
  if (CheckerGradientBackground) {
    if (type == BackgroundType::ColourGradient) {
      CheckerGradientBackground->Show(true);
      CheckerGradientBackground->SetColour({0, 0.19f, 0.35f, 1});
      CheckerGradientBackground->SetFade(2);
    } else if (type == BackgroundType::Gradient) {
      CheckerGradientBackground->Show(false);
      CheckerGradientBackground->SetFade(0.5f);
    } else {
      CheckerGradientBackground->Hide();
    }
  }
  if (TiledBackgroundSprites) {
    if (type == BackgroundType::Tiled || type == BackgroundType::TiledTwoColumn)
      TiledBackgroundSprites->Show(tiledMaterial, type == BackgroundType::TiledTwoColumn, splitFromRight,
                                   tiledMaterialRight);
    else
      TiledBackgroundSprites->Hide();
  }
  // The smoke sits on a placeholder's template, so it has to be looked up there; without it this
  // layer is skipped.
  if (SmokeBackgroundPlaceholder)
    if (const Ref smoke = SmokeBackgroundPlaceholder->GetBehaviourOnTemplate<SmokeBackground>())
      type == BackgroundType::Smoke ? smoke->Show() : smoke->Hide();
  if (BlackBackground) BlackBackground->Owner()->SetActive(type == BackgroundType::Black);
}

void VexaScreenManager::SetupCurrentScreen(bool alreadyOnStack) {
  // A live screen that is no VexaScreen leaves the background as it was.
  if (const VexaScreen* screen = ActiveVexaScreen())
    SetupBackground(screen->ScreenBackground, screen->TiledBackgroundMaterial,
                    screen->WorldSpaceSplitFromRight, screen->TiledBackgroundMaterialRight);
  ScreenManager::SetupCurrentScreen(alreadyOnStack);
}

void VexaScreenManager::LeaveForWorkshop() {
  // Going back to a workshop on the stack avoids a second one. Home, Workshop, Tuning becomes
  // Home, Workshop; Home, CarSelect becomes the same by the swap.
  IsScreenOnStack(ScreenID::Workshop) ? PopToScreen(ScreenID::Workshop) : SwapScreen(ScreenID::Workshop);
}

void VexaScreenManager::PopToWorkshop() {
  PopToScreen(IsScreenOnStack(ScreenID::Workshop) ? ScreenID::Workshop : ScreenID::Home);
}
