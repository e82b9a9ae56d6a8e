// One of a crowd, sixteen to the width of their picture. Each moves by himself. For the fragments' code.
@include Common/Strip

// Whoever speeds past sees them drawn out sideways: all of them, or they would lose their heads and legs. At the highest
// speeds a step is as wide as an arm, so that none shows.
vec4 PassingPicture(vec2 at) {
#if DETAIL >= 600
  const float kPictureOfAMetre = 0.098;
  float apart = _RoadFlow.z * kPictureOfAMetre / 13.0, soft = max(apart, fwidth(at.x));
  vec4 sum = vec4(0.0);
  float solid = 0.0;
  for (float step_ = -2.0; step_ <= 2.0; ++step_) {
    vec4 seen = textureGrad(_MainTex, at + vec2(step_ * apart, 0.0), vec2(soft, 0.0), dFdy(at));
    sum += vec4(seen.rgb * seen.a, seen.a);
    solid = max(solid, seen.a);
  }
  return vec4(sum.rgb / max(sum.a, 0.01), solid);
#else
  return texture(_MainTex, at);
#endif
}

vec4 Person(vec2 uv) {
  float who = fract(floor(uv.x * 16.0) * 0.618 + floor(uv.y * 4.0) * 0.31);
  float swing = abs(fract(Clock.x * (0.7 + who * 1.3) + who * 7.0) * 2.0 - 1.0);
  vec4 person = PassingPicture(uv + vec2(0.0, swing * swing * (3.0 - 2.0 * swing) * who * who * 0.007));
  if (person.a < 0.5) discard;
  return person;
}
