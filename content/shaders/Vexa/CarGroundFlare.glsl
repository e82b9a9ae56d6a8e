// The light that a lamp throws on the road before it. Drawn on a square that lies there, with the lamp at its
// lower edge.
@queue Transparent-40
@colour _Color 1 0.95 0.85 1
passed vec2 Spot;

@pass Main
@blend add
@depth test
@offset -2
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Spot = VertexUv;
}
@fragment
void main() {
  float ahead = Spot.y, wide = 0.12 + ahead * 0.38, side = (Spot.x - 0.5) / wide;
  float light = exp(-side * side * 2.5) * smoothstep(0.0, 0.12, ahead) * pow(1.0 - ahead, 1.6);
  Output = vec4(_Color.rgb * (light * _Color.a), 1.0);
}
