// A wisp of dust and spray. It thins out towards the road, so that it meets it without an edge.
@queue Transparent+5
@texture _MainTex white
@include Common/SunInAir
passed vec2 Spot;
passed vec4 Tint;
passed float Height;

@pass Main
@blend alpha
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  vec4 tint = VertexColour * ObjectTint;
  Spot = VertexUv * 2.0 - 1.0;
  Tint = vec4(InSun(tint.rgb, place), tint.a);
  Height = place.y * 5.0;
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  float inside = max(1.0 - dot(Spot, Spot), 0.0), billow = texture(_MainTex, Spot * 0.3).r;
  Output = vec4(Tint.rgb, Tint.a * inside * inside * billow * smoothstep(0.0, 1.0, Height));
}
