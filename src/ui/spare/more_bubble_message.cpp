// More ways for a bubble to glow, and to come back.
// Would be used by whoever shows a bubble that has to be noticed.
#include "ui/popups/bubble_message.h"

void BubbleMessage::Reappear() {
  mState = AnimState::APPEAR;
  Owner()->SetActive(true);
  SetDefaultOneShot(kOneShotFrequency);
}

void BubbleMessage::SetForFlatGlow(float frequency) {
  mGlowLoops = false;
  SetListOfGlowColours({kGlow}, frequency);
}

void BubbleMessage::SetPulsing(float frequency) {
  mGlowLoops = true;
  SetListOfGlowColours({kGlow, Colours::Clear}, frequency);
}

void BubbleMessage::SetForRAINBOW(float frequency) {
  mGlowLoops = true;
  SetListOfGlowColours({Colours::Red, Colours::Green, Colours::Blue}, frequency);
}
