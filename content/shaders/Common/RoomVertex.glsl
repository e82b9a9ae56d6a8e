void main() {
  vec3 place = ToWorld(VertexPosition);
  gl_Position = ToScreen(place * vec3(1.0, kUp, 1.0));
  Shade = ShadeOf(place, normalize(TurnToWorld(VertexNormal)), VertexColour) * ObjectTint.rgb;
  UvAndHeight = vec3(Place(VertexUv, _MainTex_Place), place.y);
}
