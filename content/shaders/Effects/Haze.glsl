// A wisp of dust and spray. It thins out towards the road, so that it meets it without an edge.
@queue Transparent+5
@texture _MainTex white
passed vec2 Spot;
passed vec4 Tint;
passed float Height;

@pass Main
@blend alpha
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Spot = VertexUv * 2.0 - 1.0;
  Tint = VertexColour;
  Height = place.y;
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  float inside = max(1.0 - dot(Spot, Spot), 0.0), billow = texture(_MainTex, Spot * 0.3).r;
  Output = vec4(Tint.rgb, Tint.a * inside * inside * billow * smoothstep(0.0, 0.2, Height));
}
