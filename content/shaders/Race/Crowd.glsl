// Rows of people, sixteen to the width of their picture. Each moves by himself; the rows under a roof are darker
// the higher they stand.
@queue Cutout
@detail 600 400
@texture _MainTex white
@include Common/Trackside
passed vec3 Light;
passed vec2 Uv;

@pass Main
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  float low = 1.0 - 0.62 * smoothstep(1.0, 7.0, place.y);
  Light = (EvenLight(place, vec3(-sign(place.x), 0.4, 0.0)) + kLamp * 0.24) * VertexColour.rgb * (low * 1.25);
  Uv = VertexUv + vec2(floor(WorldMatrix[3].z * 0.14) / 16.0, 0.0);   // other people in each section
  gl_Position = ToScreen(place);
}
@fragment
// Whoever speeds past sees them drawn out sideways, and too soft for the steps to show in which that is done.
vec4 Seen(vec2 at) {
#if DETAIL >= 600
  const float kPictureOfAMetre = 0.098;
  float apart = _RoadFlow.z * kPictureOfAMetre / 5.0, soft = max(apart * 0.8, fwidth(at.x));
  vec4 sum = vec4(0.0);
  for (float step_ = -2.0; step_ <= 2.0; ++step_) {
    vec4 seen = textureGrad(_MainTex, at + vec2(step_ * apart, 0.0), vec2(soft, 0.0), dFdy(at));
    sum += vec4(seen.rgb * seen.a, seen.a);
  }
  return vec4(sum.rgb / max(sum.a, 0.01), sum.a / mix(5.0, 3.5, min(_RoadFlow.z * 2.0, 1.0)));
#else
  return texture(_MainTex, at);
#endif
}

void main() {
  float who = fract(floor(Uv.x * 16.0) * 0.618 + floor(Uv.y * 4.0) * 0.31);
  float swing = abs(fract(Clock.x * (0.7 + who * 1.3) + who * 7.0) * 2.0 - 1.0);
  vec4 person = Seen(Uv + vec2(0.0, swing * swing * (3.0 - 2.0 * swing) * who * who * 0.007));
  if (person.a < 0.5) discard;
  Output = vec4(max(person.rgb * Light, person.rgb * step(0.97, person.b)), 1.0);   // the screens of phones shine
}
