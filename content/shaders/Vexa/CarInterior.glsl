// Seats, dashboard and driver, in colours that hold their shade already. The driver has alpha 1, and is left
// out while that is above the threshold.
@float _KillPixelThreshold 0.5
passed vec4 Shade;

@pass Main
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Shade = VertexColour;
}
@fragment
void main() {
  if (Shade.a > _KillPixelThreshold) discard;
  Output = vec4(Shade.rgb, 1.0);
}
