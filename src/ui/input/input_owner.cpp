/*
 * Works out who has the input from a change of screen, then a popup, then the claims, and files
 * each pressed key under its owner. The owner is noted in gBeforeThisFrame once a frame; IsHeardBy
 * wants that one and the present one to agree, so whoever gains the input during a frame doesn't
 * hear that frame's presses.
 */
#include "ui/input/input_owner.h"

#include <map>

#include "engine/base/at_start.h"
#include "engine/input/input.h"
#include "engine/kit/button.h"
#include "engine/object/frame.h"
#include "handover/frontend.h"

namespace {

struct Claim {
  Ref<Object> Taker;
  InputOwner As;
};
std::vector<Claim> gClaims;

InputOwner gBeforeThisFrame = InputOwner::Screen;
std::map<Key, InputOwner> gOwnersOfKeys;  // of those that have been pressed

void NotePresses() {
  for (const Key key : Input::PressedKeys()) gOwnersOfKeys[key] = gBeforeThisFrame;
}

}  // namespace

AT_START {
  Frame::Input.Add(+[] { gBeforeThisFrame = WhoHasInput(); });
  Frame::Gestures.Add(&NotePresses);
  Button::BlockWhile(+[] { return WhoHasInput() == InputOwner::Nobody; });
}

InputOwner WhoHasInput() {
  if (Ask::IsScreenChanging()) return InputOwner::Nobody;
  if (Ask::HasPopUp()) return InputOwner::PopUp;
  // The latest claim whose taker still exists wins.
  for (size_t i = gClaims.size(); i-- > 0;)
    if (gClaims[i].Taker) return gClaims[i].As;
  return InputOwner::Screen;
}

InputOwner WhoHasInput(const Component& part) {
  return Ask::IsPartOfPopUp(part) ? InputOwner::PopUp : InputOwner::Screen;
}

void TakeInput(Object* taker, InputOwner as) {
  // The taker's former claim goes too, so it has one at most, and a renewed one comes last and
  // wins.
  std::erase_if(gClaims, [taker](const Claim& claim) { return !claim.Taker || claim.Taker == taker; });
  if (as != InputOwner::Screen) gClaims.push_back({taker, as});
}

bool IsHeardBy(InputOwner owner) {
  return owner != InputOwner::Nobody && WhoHasInput() == owner && gBeforeThisFrame == owner;
}

InputOwner OwnerOfPress(Key key) {
  const auto pressed = gOwnersOfKeys.find(key);
  // A key pressed in this frame may still be filed under the owner of its former press, so the
  // noted one counts.
  return Input::IsPressed(key) || pressed == gOwnersOfKeys.end() ? gBeforeThisFrame : pressed->second;
}
