// Seats, dashboard and driver, in colours that hold their shade already. The driver has an alpha above a half, and is
// left out while that is above the threshold, unless he stays: at the lowest level of a race, where only open cars have
// one. Where it is less than 1, his helmet has its colour.
@float _KillPixelThreshold 0.5
@float _DriverStays 0
@colour _Helmet 0.9 0.9 0.92 1
passed vec3 Shade;

@pass Main
@vertex
void main() {
  float alpha = VertexColour.a;
  bool isLeftOut = alpha > _KillPixelThreshold + _DriverStays;
  gl_Position = isLeftOut ? vec4(0.0, 0.0, -2.0, 1.0) : ToScreen(ToWorld(VertexPosition));
  Shade = VertexColour.rgb * (alpha > 0.5 && alpha < 0.9 ? _Helmet.rgb : vec3(1.0));
}
@fragment
void main() {
  Output = vec4(Shade, 1.0);
}
