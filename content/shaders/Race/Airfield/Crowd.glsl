// People, sixteen to the width of their picture, as they are seen against the light. Each moves by himself.
@queue Cutout
@texture _MainTex white
@include Common/Sunlight
passed vec4 Fog;
passed vec3 Tint;
passed vec2 Uv;

@pass Main
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Tint = VertexColour.rgb * (1.05 + kSun * (0.4 * max(dot(TurnToWorld(VertexNormal), kToSun), 0.0)));
  Fog = HazeBefore(place);
  Uv = VertexUv + vec2(floor(WorldMatrix[3].z * 0.14) / 16.0, 0.0);   // other people in each section
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  float who = fract(floor(Uv.x * 16.0) * 0.618 + floor(Uv.y * 4.0) * 0.31);
  float swing = abs(fract(Clock.x * (0.7 + who * 1.3) + who * 7.0) * 2.0 - 1.0);
  vec4 person = texture(_MainTex, Uv + vec2(0.0, swing * swing * (3.0 - 2.0 * swing) * who * who * 0.007));
  if (person.a < 0.5) discard;
  Output = vec4(mix(person.rgb * Tint, Fog.rgb, Fog.a), 1.0);
}
