void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = Place(VertexUv, _MainTex_Place);
  Tint = VertexColour * _Color * ObjectTint;
}
