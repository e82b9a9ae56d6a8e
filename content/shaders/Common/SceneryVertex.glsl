void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace * vec3(1.0, kUp, 1.0));
  Normal = TurnToWorld(VertexNormal);
  Uv = Place(VertexUv, _MainTex_Place);
  Tint = VertexColour * ObjectTint;
}
