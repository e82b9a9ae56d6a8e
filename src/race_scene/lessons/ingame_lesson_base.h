// One step of the first two races. The IngameTutorial enters it, and updates it in every frame until it has
// finished, also while the race is paused.
#pragma once

#include <typeinfo>

#include "engine/object/component.h"

class IngameLessonBase : public Component {
 public:
  virtual void StateOnEnter() {}
  virtual bool StateUpdate() = 0;  // whether it has finished
  virtual void StateOnExit() {}
  // Asked when it has finished. Null for the next one in the list.
  virtual const std::type_info* ForcedNextLesson() const { return nullptr; }

  FIELDS(Component)
};

// Stands before the lessons of each race, until its scene has begun.
class IngameLessonWait : public IngameLessonBase {
 public:
  bool StateUpdate() override;

  FIELDS(IngameLessonBase)
};

// A lesson that dims the race while it speaks.
class DimmingLesson : public IngameLessonBase {
 protected:
  void OnCreate() override { Dim(false); }
  void Dim(bool dims);
  static void ClosePopUp();

 private:
  Ref<SceneObject> Backdrop;

  FIELDS(IngameLessonBase, Backdrop)
};
