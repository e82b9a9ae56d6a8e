// The city. Texture coordinates are metres, and the picture holds 64 by 64 windows. Where a corner's alpha is 1, its
// colour shines by itself.
@queue Opaque+40
@texture _MainTex black
@colour _Haze 0.36 0.2 0.32 1
passed vec2 Uv;
passed vec4 Wall;    // alpha: how bright its windows are
passed vec2 Haze;    // by distance; height

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), normal = normalize(TurnToWorld(VertexNormal));
  float house = floor(VertexColour.b * 255.0 + 0.5), plain = 1.0 - VertexColour.a;
  Uv = (VertexUv / vec2(3.0, 3.7) + house * vec2(23.0, 11.0)) / 64.0;
  vec3 wall = VertexColour.rgb * mix(1.1, 0.17 + 0.07 * normal.z + 0.04 * abs(normal.x), plain);
  Wall = vec4(wall, plain * (1.0 - abs(normal.y)) * (0.65 + 0.5 * fract(house * 0.37)));
  Haze = vec2(clamp(distance(place, CameraPlace.xyz) / 2200.0, 0.0, 0.6) * plain, place.y);
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  float street = 1.0 / (1.0 + max(Haze.y, 0.0) * 0.05);
  vec3 wall = mix(Wall.rgb, _Haze.rgb, Haze.x * (0.35 + 1.3 * street));
  Output = vec4(wall + texture(_MainTex, Uv).rgb * (Wall.a * (1.0 - Haze.x * 0.6)), 1.0);
}
