// The panels of the debug menu, over all else. _Window is what is seen of them: left, top, right, bottom.
@queue Overlay
@include Common/Flat
@vector _Window 0 0 1 1
passed vec2 OnPanel;

@pass Main
@blend alpha
@depth off
@cull off
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  OnPanel = VertexPosition.xy;
  Uv = VertexUv;
  Tint = VertexColour;
}
@fragment
void main() {
  if (any(lessThan(OnPanel, _Window.xy)) || any(greaterThan(OnPanel, _Window.zw))) discard;
  Output = FlatColour();
}
