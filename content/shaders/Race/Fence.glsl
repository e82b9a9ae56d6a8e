// The wires of the catch fence, which glint under the lamps. Texture coordinates are metres.
@queue Transparent-10
@detail 600 400
@include Common/Trackside
passed vec2 Uv;
passed float Along;

@pass Main
@from 600
@blend alpha
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Uv = VertexUv;
  Along = place.z;
  gl_Position = ToScreen(place);
}
@fragment
// How much of a pixel is covered by wires that take this share of their spacing.
float Wires(float at, float share, float streak) {
  float pixel = max(fwidth(at), 1e-4) + streak;
  float covered = clamp(1.0 - abs(fract(at) - 0.5) / max(pixel, share), 0.0, 1.0) * min(share / pixel, 1.0);
  return mix(covered, share, smoothstep(0.25, 0.5, pixel));
}

void main() {
  float streak = _RoadFlow.z * 2.0;
  float mesh = Wires((Uv.x + Uv.y) * 6.0, 0.05, streak) + Wires((Uv.x - Uv.y) * 6.0, 0.05, streak);
  Output = vec4(kNight * 0.7 + kLamp * (0.5 * Pool(Along)), mesh * 0.7 + Wires(Uv.y * 1.5, 0.03, 0.0));
}
