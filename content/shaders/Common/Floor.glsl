// The pass of a floor that mirrors. What stands on it was drawn upside down below, and shows through where the
// floor's alpha is low.
@blend premultiplied
@depth test write
passed vec3 WorldPlace;

@vertex
void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
}
@fragment
