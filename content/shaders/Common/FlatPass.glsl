// The corners of what Common/Flat draws. The shader that takes it in adds the fragments' code.
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = Place(VertexUv, _MainTex_Place);
  Tint = VertexColour * _Color * ObjectTint;
}
@fragment
