// A car upside down, under a floor through which it shows.
@queue Background+510
@texture _MainTex white
@include Common/Colour
const float kUp = -1.0, kFading = 2.0;

@pass Main
@cull front
@include Common/CarImage
