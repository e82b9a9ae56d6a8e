#include "screens/garage/scene_manager_garage.h"

#include "handover/garage.h"

AT_START {
  Ask::GarageShowsCarWithoutFlipPaint.AnswerWith([] {
    const Ref<SceneManagerGarage> garage = SceneManagerGarage::Instance();
    return garage && garage->ShowsCarWithoutFlipPaint();
  });
}
