// A wisp of dust and spray. It thins out towards the road, so that it meets it without an edge.
@queue Transparent+5
@texture _MainTex white
@include Common/SunInAir

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  float inside = max(1.0 - dot(Spot, Spot), 0.0), billow = texture(_MainTex, Spot * 0.3).r;
  Output = vec4(InSun(Tint.rgb, WorldPlace), Tint.a * inside * inside * billow * smoothstep(0.0, 0.2, WorldPlace.y));
}
