/*
 * Runs the plate under a pin, which shows one name or two in turn and, for a race event, a
 * progress bar. Both Setup functions end in ShowText, which also restarts the clock that OnFrame
 * uses to swap the names.
 */
#include "widgets/pins/completion_bar.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "race/race_event_top_level_category.h"

COMPONENT(CompletionBar)

void CompletionBar::Setup(const RaceEventData& event, bool withProgress) {
  Setup(event.Parent()->GetProgressBarText(event));
  // Only now, because the Setup for names hides both pieces.
  Progress->SetShown(withProgress);
  Track->SetShown(withProgress);
}

void CompletionBar::Setup(const std::string& name, const std::string& otherName) {
  Disable();
  mNames[0] = name;
  mNames[1] = otherName;
  Text->SetShown(true);
  NoProgress->SetShown(true);
  ShowText(name);
}

void CompletionBar::ShowText(const std::string& text) {
  mTime = 0;
  Text->Text = text;
  // Measured over both names, so that the plate keeps its width when they swap.
  const float width = std::max(Text->WidthOf(mNames[0]), Text->WidthOf(mNames[1])) + 0.1f;
  for (Sprite* piece : {NoProgress.Get(), Track.Get(), Progress.Get()}) piece->SetWidth(width);
}

void CompletionBar::Disable() {
  for (Sprite* piece : {NoProgress.Get(), Track.Get(), Progress.Get()}) piece->SetShown(false);
  Text->SetShown(false);
}

void CompletionBar::SetAlpha(float alpha) {
  Text->Tint.A = NoProgress->Tint.A = Track->Tint.A = Progress->Tint.A = alpha;
}

// A little of it is always lit, so that it reads as a bar.
void CompletionBar::UpdateBar(float shareComplete) {
  // A share of 0 gives about 0.06, 0.5 gives 0.5 and 1 gives about 0.94.
  Progress->OwnMaterial()->SetFloat("_Progress", Clamp01((shareComplete + 0.07f) / 1.14f));
}

void CompletionBar::OnFrame() {
  constexpr float kFlashTime = 1.5f;
  if (mNames[1].empty() || (mTime += Time::Delta()) < kFlashTime) return;
  ShowText(mNames[Text->Text == mNames[0] ? 1 : 0]);
}
