/*
 * Fades a stranger's portrait, silhouette and name separately, so that a script can reveal one
 * while another stays.
 */
#include "screens/spare/nitro_container.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/story/crew_leader_graphic.h"

COMPONENT(NitroContainer)

void NitroContainer::OnCreate() {
  // The name from the template stands until a later SwitchName, which changes only the text shown.
  SwitchName(Name);
  NameText->Owner()->SetLocalPosition(0, -1, 0);
}

void NitroContainer::SetMysteryDonorAlpha(float alpha) {
  MysteryDonor->Tint.A = alpha;
}

void NitroContainer::SetAlpha(float nitroAlpha) {
  Leader->SetAlpha(nitroAlpha);
}

void NitroContainer::SetTextAlpha(float alpha) {
  NameText->Tint.A = alpha;
}

void NitroContainer::SwitchName(const std::string& name) {
  NameText->Text = name;
}
