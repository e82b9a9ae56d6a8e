// Rows of people, sixteen to the width of their picture. Each moves by himself; the rows under a roof are darker
// the higher they stand.
@queue Cutout
@texture _MainTex white
@texture _Passing white   // the same, drawn out sideways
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
@include Common/Person

void main() {
  vec4 person = Person(Uv);
  if (person.a < 0.4) discard;
  Output = vec4(max(person.rgb * Light, person.rgb * step(0.97, person.b)), 1.0);   // the screens of phones shine
}
