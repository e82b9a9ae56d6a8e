// A side of a prize card. It reads the right way round from whichever side it is seen.
@queue Transparent

@texture _MainTex white
@colour _Tint 1 1 1 1
// 1: only seen from the front. -1: only from behind.
@float _Side 0
// Where a band of light crosses it, from 0 at the left to 1.5 at the right.
@float _Sheen -1

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  vec2 uv = gl_FrontFacing ? Uv : vec2(1.0 - Uv.x, Uv.y);
  Output = texture(_MainTex, uv) * _Tint * ObjectTint;
  if (_Side * (gl_FrontFacing ? 1.0 : -1.0) < 0.0) discard;
  float band = smoothstep(0.3, 0.0, abs(uv.x + 0.5 * (1.0 - uv.y) - _Sheen));
  Output.rgb += band * (0.08 + 0.6 * Output.rgb);
}
