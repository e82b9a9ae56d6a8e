void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
  Normal = TurnToWorld(VertexNormal);
  Uv = Place(VertexUv, _MainTex_Place);
  Tint = VertexColour;
}
