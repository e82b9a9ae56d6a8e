// A popup whose answer a lesson can't do without. The lesson offers it in every frame until it is answered, so it
// comes as soon as there is room, and comes back when a more urgent one has taken its place.
#pragma once

#include <string>

#include "engine/object/callback.h"
#include "engine/object/object.h"

struct PopUp;

class LessonPopUp : public PlainObject {
 public:
  static PopUp Named(const std::string& name);  // with the mapped keys in its text

  bool Offer(const std::string& name, Callback<> onConfirm);  // true when this call has put it up

 private:
  void OnConfirm();
  void OnKilled() { mIsUp = false; }

  Callback<> mOnConfirm;
  bool mIsUp = false;
};
