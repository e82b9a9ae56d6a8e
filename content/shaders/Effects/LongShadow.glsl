// A car's shadow on the ground, from the outline that the low sun sees of it. It only takes the sun's share of the
// light, and is softer the farther it lies from the car.
@queue Transparent-52
@detail 600 400
@texture _MainTex black
@vector _Softness 0 0 0 0        // from which height of the outline on, and how much of it for each height; w: the sun
@texture _Other black            // the outline of a car whose shadow has been drawn, and its place on this one
@vector _OtherPlace 1 1 0 0
@vector _OtherSoftness 0 0 0 0
@include Common/Sunlight

@pass Main
@blend multiply
@depth test
@include Common/PlainPass
float Dark(sampler2D outline, vec2 place, vec4 softness) {
#if DETAIL >= 600
  vec2 soft = softness.yz * max(place.y - softness.x, 0.0) + 0.002;
  float dark = 0.0;
  for (int i = 0; i < 8; ++i) {
    float turn = float(i) * 2.4;
    dark += textureLod(outline, place + soft * sqrt((float(i) + 0.5) / 8.0) * vec2(cos(turn), sin(turn)), 0.0).r;
  }
  return dark / 8.0 * softness.w;
#else
  return textureLod(outline, place, 0.0).r * softness.w;
#endif
}

void main() {
  vec3 left = GroundLight(0.0) / GroundLight(1.0), all = vec3(1.0);
  float thin = 1.0 - FogAt(WorldPlace);
  float dark = Dark(_MainTex, Uv, _Softness) * thin;
  float other = Dark(_Other, Uv * _OtherPlace.xy + _OtherPlace.zw, _OtherSoftness) * thin;
  Output = vec4(mix(all, left, max(dark, other)) / mix(all, left, other), 1.0);
}
