// A car for the camera below the wet road.
@texture _MainTex white
@include Common/Colour
const float kUp = 1.0, kFading = 0.0;

@pass Main
@include Common/CarImage
