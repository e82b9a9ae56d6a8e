/*
 * Lays out a centred row of dots, marks the current page by size and tier colour, and fades the
 * row dot by dot. The fade runs in OnFrame and owns the alpha, so SetPage keeps the alpha that it
 * finds.
 */
#include "screens/map/career_pagination.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(CareerPagination)

void CareerPagination::OnStart() {
  constexpr float kSpacing = 0.15f;
  // Half the row's width to the left: five dots run from -0.3 to 0.3.
  float x = (1 - static_cast<float>(Pages.size())) * kSpacing / 2;
  for (Sprite* dot : Pages) dot->Owner()->SetLocalPosition(std::exchange(x, x + kSpacing), 0, 0);
  SetAlpha(true);
  SetPage(mCurrentPage);
}

void CareerPagination::SetPage(int page) {
  mCurrentPage = page;
  for (int i = 0; Sprite * dot : Pages) {
    const bool isCurrent = i++ == page;
    const float size = isCurrent ? 0.16f : 0.12f;
    dot->SetSize(size, size);
    dot->Tint = (isCurrent ? UIColours::GetMainTierColour(page) : Colours::White).WithAlpha(dot->Tint.A);
  }
}

bool CareerPagination::SetAlpha(bool isIn) {
  bool isThrough = true;
  for (size_t i = 0; i < Pages.size(); ++i) {
    // Each dot trails the one before by 0.2. With five dots, the fade in ends when mAlpha reaches
    // 1.8, the fade out at -0.8.
    const float alpha = mAlpha + static_cast<float>(i) / (isIn ? -5.0f : 5.0f);
    Pages[i]->Tint.A = Clamp01(alpha);
    isThrough &= isIn ? alpha >= 1 : alpha <= 0;
  }
  return isThrough;
}

void CareerPagination::OnFrame() {
  constexpr float kFadeInRate = 3, kFadeOutRate = 5;
  if (mState != eState::AnimateIn && mState != eState::AnimateOut) return;
  const bool isIn = mState == eState::AnimateIn;
  mAlpha += Time::Delta() * (isIn ? kFadeInRate : -kFadeOutRate);
  if (SetAlpha(isIn)) mState = isIn ? eState::Visible : eState::Invisible;
}
