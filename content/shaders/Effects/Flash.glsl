// A star of light on a square that turns to the camera.
@queue Transparent+15
passed vec2 Spot;

@pass Main
@blend add
@cull off
@vertex
void main() {
  Spot = VertexUv * 2.0 - 1.0;
  gl_Position = ToScreen(ToWorld(vec3(0.0)) + vec3(Spot * 0.3 * length(WorldMatrix[0].xyz), 0.0) * mat3(ViewMatrix));
}
@fragment
void main() {
  float from2 = dot(Spot, Spot), inside = max(1.0 - from2, 0.0);
  float light = 1.6 / (1.0 + from2 * 70.0) + 0.4 / (1.0 + abs(Spot.x * Spot.y) * 260.0);
  Output = vec4(vec3(0.82, 0.9, 1.0) * (light * inside * inside), 1.0);
}
