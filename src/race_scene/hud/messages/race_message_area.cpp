/*
 * Writes a short line about gear changes on the HUD, colours it and fits a plate behind it. An RPM
 * region event reaches the subclass's OnRegion, which hands it to Coach, and Coach picks the text,
 * colour and clip for Show. Reset has to come before HookupGearEvents, because the hookup reads
 * mShowsCoaching to decide whether to subscribe.
 */
#include "race_scene/hud/messages/race_message_area.h"

#include "core/scene/animation_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "texts/localisation_manager.h"

COMPONENT(RaceMessageArea)
COMPONENT(RaceBottomMessaging)

void RaceMessageArea::Reset(bool showsCoaching) {
  mShowsCoaching = showsCoaching;
  ResetText();
}

void RaceMessageArea::ResetText() {
  gearMessageText->Text.clear();
  Get<Animation>()->Stop();
  // The clips move this object, so x and y go back to 0 here.
  Owner()->SetLocalPosition(0, 0, gearMessageText->Owner()->LocalPosition().z);
}

void RaceMessageArea::HookupGearEvents(GearChangeLogic& logic) {
  // Removing first keeps a second call from subscribing twice, and drops an old subscription once
  // coaching is off.
  logic.FireEnterRPMRegionEvent.Remove(this, &RaceMessageArea::OnRegion);
  if (mShowsCoaching) logic.FireEnterRPMRegionEvent.Add(this, &RaceMessageArea::OnRegion);
}

const std::string& RaceMessageArea::Text() const {
  return gearMessageText->Text;
}

bool RaceMessageArea::Coach(RPMRegion region, std::string_view clipIn, std::string_view clipOut) {
  // The prompt to shift passes an empty clip, so Show starts no animation and just swaps text and
  // colours.
  if (region == RPMRegion::Ready)
    Show("TEXT_HUD_MESSAGE_GET_READY", ColorMessageGetReady, clipIn);
  else if (region == RPMRegion::Now)
    Show("TEXT_HUD_MESSAGE_SHIFT_NOW", ColorMessageShiftNow, {});
  else if (region == RPMRegion::Late)
    Show("TEXT_HUD_MESSAGE_LATE", ColorMessageLate, clipOut);
  else
    return false;
  return true;
}

void RaceMessageArea::Show(std::string_view textId, eName colour, std::string_view clip) {
  // Who has crossed the line has nothing left to shift for.
  if (const Ref hud = RaceHUDController::IfThere(); hud && hud->HUDAnimator->IsPlayerThrough()) return;
  RaceHUDMessageColor::SetColor(gearMessageText->OwnMaterial(), colour);
  gearMessageText->Text = LocalisationManager::Translate(textId);
  // An earlier clip may have faded the text out, and a message without a clip would then stay
  // invisible.
  gearMessageText->Tint.A = 1;
  Plate->Tint = PlainColour(colour);
  // The text must be set by now, as its width is measured here: with a margin of 0.5, a text 3
  // wide gets a plate 4 wide.
  Plate->SetWidth(gearMessageText->Width() + 2 * PlateMargin);
  Owner()->SetLocalScale(1);
  if (!clip.empty()) AnimationUtils::PlayAnim(Get<Animation>(), clip);
}

Colour RaceMessageArea::PlainColour(eName name) {
  const Ref<RaceHUDMessageColor> colour = RaceHUDMessageColor::Named(name);
  return colour ? colour->TintMid : Colours::White;
}

void RaceMessageArea::OnLateFrame() {
  const bool isShown = !Text().empty() && gearMessageText->Tint.A > 0;
  gearMessageText->SetShown(isShown);
  Plate->SetShown(isShown);
  Plate->Tint.A = gearMessageText->Tint.A;
}

// The lights are off during a change, and say nothing until the next gear is in.
void RaceBottomMessaging::HookupGearEvents(GearChangeLogic& logic) {
  RaceMessageArea::HookupGearEvents(logic);
  logic.FireGearChangeUpEvent.Remove(this, &RaceBottomMessaging::OnGearUp);
  logic.FireGearChangeUpEvent.Add(this, &RaceBottomMessaging::OnGearUp);
}

void RaceBottomMessaging::OnRegion(RPMRegion region, bool isRacing) {
  // These regions clear the line even when isRacing is false; the prompts wait for the race.
  if (region == RPMRegion::NotReady || region == RPMRegion::NearlyReady)
    ResetText();
  else if (isRacing)
    Coach(region, "MessageInBottom", "MessageOutBottomLoooong");
}
