// People, sixteen to the width of their picture, as they are seen against the light. Each moves by himself.
@queue Cutout
@detail 600 400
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
@include Common/Person

void main() {
  vec4 person = Person(Uv);
  Output = vec4(mix(person.rgb * Tint, Fog.rgb, Fog.a), 1.0);
}
