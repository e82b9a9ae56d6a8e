// People, sixteen to the width of their picture, which holds their shade: the sun stands behind those that face us. Each
// moves by himself. They come before the grass, which stands before and behind them.
@queue Transparent-30
@texture _MainTex white
@texture _Passing white   // the same, drawn out sideways
@include Common/Strip
@include Common/Sunlight
passed vec4 Fog;
passed vec4 Tint;   // alpha: 0 at the ends of a row, which fade as it is drawn out
passed vec2 Uv;

@pass Main
@blend alpha
@depth test write
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  float sunny = max(dot(TurnToWorld(VertexNormal), kToSun), 0.0);
  Tint = vec4(VertexColour.rgb * (1.05 + kSun * (0.4 * sunny)), mix(1.0, VertexColour.a, DrawnOut()));
  Fog = HazeBefore(place);
  Uv = VertexUv + vec2(floor(WorldMatrix[3].z * 0.14) / 16.0, 0.0);   // other people in each section
  gl_Position = ToScreen(place);
}
@fragment
@include Common/Person

void main() {
  vec4 person = Person(Uv);
  person.a *= Tint.a;
  if (person.a < 0.05) discard;
  Output = vec4(mix(person.rgb * Tint.rgb, Fog.rgb, Fog.a), person.a);
}
