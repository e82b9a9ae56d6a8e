/*
 * Builds a centred row of dots from a template and marks one by size and colour. SetNumPips must
 * come first, since SetActivePip does nothing while the row is empty.
 */
#include "widgets/panels/pips_element.h"

#include "engine/kit/sprite.h"

COMPONENT(PipsElement)

void PipsElement::SetNumPips(int count) {
  constexpr float kSpacing = 0.15f;
  for (Sprite* pip : std::exchange(mPips, {})) Destroy(pip->Owner());
  for (int i = 0; i < count; ++i) {
    SceneObject* pip = PipTemplate->Build(Owner());
    // Three dots lie at -0.15, 0 and 0.15; two lie at -0.075 and 0.075.
    pip->SetLocalPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kSpacing, 0, 0);
    mPips.push_back(pip->Get<Sprite>());
  }
  mStartSize = mPips.empty() ? Vector2(0) : mPips.front()->GetSize();
}

void PipsElement::SetActivePip(int index) {
  constexpr float kOtherScale = 0.75f;
  if (index < 0 || index >= std::ssize(mPips)) return;
  for (const Ref<Sprite>& pip : mPips) {
    const bool isActive = pip == mPips[static_cast<size_t>(index)];
    // Worked out from the size at creation, not the present one, so repeated calls don't shrink a
    // dot further.
    const Vector2 size = mStartSize * (isActive ? 1 : kOtherScale);
    pip->SetSize(size.x, size.y);
    pip->Tint = isActive ? Colour::FromBytes(44, 195, 254) : Colours::White;
  }
}
