// One of a crowd, sixteen to the width of their picture. Each moves by himself. For the fragments' code.
@include Common/Strip

vec4 Person(vec2 uv) {
  float who = fract(floor(uv.x * 16.0) * 0.618 + floor(uv.y * 4.0) * 0.31);
  float swing = abs(fract(Clock.x * (0.7 + who * 1.3) + who * 7.0) * 2.0 - 1.0);
  vec2 moved = uv + vec2(0.0, swing * swing * (3.0 - 2.0 * swing) * who * who * 0.007);
  return Passing(texture(_MainTex, moved), texture(_Passing, uv));
}
