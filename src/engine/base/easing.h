// Easing curves: from the share of the time that has passed to the share of the way that is done. Not
// clamped.
#pragma once

namespace Easing {

constexpr float kOvershoot = 1.70158f;  // how far the Back curves swing past their end: a tenth of the way

float SineIn(float t);
float SineOut(float t);
float SineInOut(float t);
float CubicIn(float t);
float CubicOut(float t);
float CubicInOut(float t);
float ExpoIn(float t);
float ExpoOut(float t);
float ExpoInOut(float t);
float BackIn(float t, float overshoot = kOvershoot);
float BackOut(float t, float overshoot = kOvershoot);
float BackInOut(float t, float overshoot = kOvershoot);
float BounceIn(float t);
float BounceOut(float t);
float BounceInOut(float t);
float ElasticIn(float t);
float ElasticOut(float t);
float ElasticInOut(float t);

}  // namespace Easing
