/*
 * Switches a streak header between three backgrounds that exclude each other, and moves a tab
 * marker; title and background are set by separate calls.
 */
#include "screens/spare/streak_elements.h"

#include "engine/draw/particles.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(WinStreakHeader)
COMPONENT(SideTabs)

void WinStreakHeader::SetBG(eBackground background) {
  WinBackgroundParts->SetActive(background == eBackground::Complete);
  LoseBackgroundParts->SetActive(background == eBackground::Lost);
  NeutralBackgroundParts->SetActive(background == eBackground::Neutral);
}

void WinStreakHeader::SetTitle(const char* textID, const Colour& colour) {
  StreakTitle->Text = LocalisationManager::Translate(textID);
  StreakTitle->Tint = colour;
}

void WinStreakHeader::PlayWonParticles() {
  StreakWonParticles->Play();
}

void SideTabs::SetTabIndex(int index) {
  // An index past the end throws, and so does -1, which the cast turns into a huge number. The
  // marker keeps its own z.
  const Vector3 tab = Tabs.at(static_cast<size_t>(index))->Position();
  TabActive->SetPosition({tab.x, tab.y, TabActive->Position().z});
}
