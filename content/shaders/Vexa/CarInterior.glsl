// Seats, dashboard and driver, in colours that hold their shade already. The driver has alpha 1, and is left
// out while that is above the threshold.
@float _KillPixelThreshold 0.5
passed vec4 Shade;

@pass Main
@vertex
void main() {
  gl_Position = VertexColour.a > _KillPixelThreshold ? vec4(0.0, 0.0, -2.0, 1.0) : ToScreen(ToWorld(VertexPosition));
  Shade = VertexColour;
}
@fragment
void main() {
  Output = vec4(Shade.rgb, 1.0);
}
