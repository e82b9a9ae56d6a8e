// A car's shadow on the ground, from the outline that the low sun sees of it. It only takes the sun's share of the
// light, and is softer the farther it lies from the car.
@queue Transparent-52
@detail 600 400
@texture _MainTex black
@float _Sun 1                  // how much of the sun there is to take
@vector _Softness 0 0 0 0      // from which height of the picture on, and how much of the picture for each height
@vector _Taken 0 0 -1 -1       // the place of another shadow in this one, which has drawn what lies there
@include Common/Sunlight

@pass Main
@blend multiply
@depth test
@offset -1
@include Common/PlainPass
float Covered(vec2 place) { return textureLod(_MainTex, place, 0.0).r; }

void main() {
  vec2 taken = abs(Uv * _Taken.xy + _Taken.zw - 0.5);
  if (max(taken.x, taken.y) < 0.5) discard;
#if DETAIL >= 600
  vec2 soft = _Softness.yz * max(Uv.y - _Softness.x, 0.0) + 0.002;
  float dark = 0.0;
  for (int i = 0; i < 8; ++i) {
    float turn = float(i) * 2.4;
    dark += Covered(Uv + soft * sqrt((float(i) + 0.5) / 8.0) * vec2(cos(turn), sin(turn)));
  }
  dark /= 8.0;
#else
  float dark = Covered(Uv);
#endif
  Output = vec4(mix(vec3(1.0), GroundLight(0.0) / GroundLight(1.0), dark * _Sun * (1.0 - FogAt(WorldPlace))), 1.0);
}
