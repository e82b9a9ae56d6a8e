/*
 * Turns a needle by the share of races won: 3 wins and 1 loss give 0.75, so -32.5; without races
 * it stands at 0.
 */
#include "screens/profile/win_lose_dial.h"

COMPONENT(WinLoseDial)

void WinLoseDial::Show(int wins, int losses) {
  constexpr float kSwing = 65;
  const float races = static_cast<float>(wins) + static_cast<float>(losses);
  NeedleHolder->SetLocalEuler(
      {0, 0, Lerp(kSwing, -kSwing, races > 0 ? static_cast<float>(wins) / races : 0.5f)});
}
