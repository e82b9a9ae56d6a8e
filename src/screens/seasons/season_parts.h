// What the screens of a season have in common: the picture of a prize car, colours, and moves.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "ui/timelines/tween.h"

class DummyTextButton;
class Renderer;
struct SeasonConfiguration;

namespace SeasonParts {

// In the season's livery where it has one; none when the car can't be had.
void RequestCarPicture(const std::string& carDBKey, int size, bool loved, Callback<Asset<Texture>> whenTaken);

// Leaves nothing for an event that isn't known here, and when its asset is damaged or doesn't come.
Routine LoadLayout(int eventID, std::optional<SeasonConfiguration>& layout);

void StartAfresh();  // no respect, and the running season as the one last played

void SetHue(Renderer& renderer, int degrees);
void TurnShine(Renderer& laurel);                   // in every frame
void FitToScreen(SceneObject& stage, float width);  // it shrinks in a window that is narrower

TimedMove PopIn(Ref<DummyTextButton> button, float delay);

}  // namespace SeasonParts
