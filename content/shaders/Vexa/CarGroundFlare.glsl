// The light that a lamp throws on the road before it. Drawn on a square that lies there, with the lamp at its
// lower edge.
@queue Transparent-40
@colour _Color 1 0.95 0.85 1
uniform vec4 _DirectionalEnvLightColor;

@pass Main
@blend add
@depth test
@offset -2
@include Common/PlainPass
void main() {
  float ahead = Uv.y, wide = 0.12 + ahead * 0.38, side = (Uv.x - 0.5) / wide;
  float beam = max(1.0 - side * side * 0.6, 0.0), left = 1.0 - ahead;
  float light = beam * beam * beam * smoothstep(0.0, 0.12, ahead) * left * (0.3 + 0.7 * left);
  light *= 1.0 - 0.75 * min(_DirectionalEnvLightColor.r, 1.0);   // it hardly shows in the sun
  Output = vec4(_Color.rgb * (light * _Color.a), 1.0);
}
