/*
 * In each late frame, turns the state of the runtime button into the visibility of two objects.
 */
#include "ui/spare/button_hit_state_monitor.h"

#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"

COMPONENT(ButtonHitStateMonitor)

void ButtonHitStateMonitor::OnLateFrame() {
  const Ref placeholder = Get<DummyTextButton>();
  // Until the placeholder has its runtime button, both objects stay as they are.
  if (!placeholder || !placeholder->Runtime()) return;
  using State = BaseRuntimeControl::State;
  const State state = placeholder->Runtime()->CurrentState();
  ShowOnUp->SetActive(state == State::Active);
  // Every state but Active and Hidden counts here; a hidden button shows neither object.
  ShowOnDown->SetActive(state != State::Active && state != State::Hidden);
}
