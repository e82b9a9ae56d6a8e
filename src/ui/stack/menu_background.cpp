/*
 * Fits, shows and tints the two bands behind the menus. Whether a band is drawn depends on the
 * active screen, and whether its object is active depends on Show, so the two don't undo each
 * other. SetOnline is the one place that applies the blend between career and online, at once or
 * step by step from the Change routine.
 */
#include "ui/stack/menu_background.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/basic_menu_list_item.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(MenuBackground)

void MenuBackground::OnCreate() {
  Screen::Resized.Add(this, &MenuBackground::FitToScreen);
  FitToScreen();
  SetUpperHideAmount(0);
  // Copies are handed over, so tinting needn't touch the shared assets. SetOnline follows, so its
  // first tint comes after them.
  BasicMenuListItem::OverrideMaterialsForTinting(CarouselClipMaterial->Copy(),
                                                 CarouselSpacerMaterial->Copy());
  SetOnline(0);
}

void MenuBackground::FitToScreen() {
  const float width = GUICamera::ScreenWorldWidth();
  // The lower band is never narrower than 1024 pixels' worth of units; the upper one takes the
  // screen's width exactly.
  Lower->SetSize(std::max(1024 / kPixelsPerUnit, width), Lower->Height());
  Upper->SetSize(width, Upper->Height());
}

// The screen decides which bands there are, whether or not the whole is hidden.
void MenuBackground::OnScreenChanged(ScreenKey) {
  const VexaScreen* screen = VexaScreenManager::Instance()->ActiveVexaScreen();
  Lower->SetShown(screen && screen->HasLowerCarousel);
  Upper->SetShown(screen && screen->HasUpperCarousel);
}

void MenuBackground::Show(bool show) {
  Lower->Owner()->SetActive(show);
  Upper->Owner()->SetActive(show);
}

void MenuBackground::SetUpperHideAmount(float amount) {
  constexpr Vector3 kRest{0, 0.6f, 0.2f};
  // At amount 1 the band's height is 0.6 - 0.51 = 0.09.
  Upper->Owner()->SetLocalPosition(kRest + UpperHideOffset * amount);
}

// ---- Career and online

void MenuBackground::SetOnline(float amount) {
  mOnline = amount;
  Lower->OwnMaterial()->SetFloat("_Fade", amount);
  BasicMenuListItem::SetMaterialTints(Lerp(CarouselTintCareer, CarouselTintMulti, amount));
}

void MenuBackground::DoTransition(bool toCareer, float seconds) {
  const float toOnline = toCareer ? 0 : 1;
  // An older fade must end first, or both would write the blend in each frame.
  StopRoutine("Change");
  if (seconds > 0)
    StartRoutine(Change(toOnline, seconds), "Change");
  else
    SetOnline(toOnline);  // also while it is hidden
}

Routine MenuBackground::Change(float toOnline, float seconds) {
  // A fade stopped at 0.4 is taken up from 0.4, and still lasts the full time.
  const float from = mOnline;
  for (float passed = Time::Delta(); passed < seconds; passed += Time::Delta()) {
    SetOnline(Lerp(from, toOnline, passed / seconds));
    co_await NextFrame{};
  }
  // The loop ends before the fraction reaches 1, so the exact end value is set here.
  SetOnline(toOnline);
}
