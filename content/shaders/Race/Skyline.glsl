// The city behind the strip. Texture coordinates are metres; some of the windows are lit.
@queue Opaque-80
@colour _Windows 1 0.76 0.46 1
@include Common/Colour
@include Common/Fog
@include Common/Noise
passed vec3 WorldPlace;
passed vec2 Uv;
passed vec4 Tint;

@pass Main
@vertex
void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
  Uv = VertexUv;
  Tint = VertexColour;
}
@fragment
void main() {
  vec2 cell = Uv / vec2(3.2, 3.6), window = abs(fract(cell) - 0.5);
  float house = Hash(floor(Tint.rg * 300.0 + 0.5)), lit = Hash(floor(cell) + floor(house * 97.0));
  float pane = (1.0 - smoothstep(0.28, 0.36, window.x)) * (1.0 - smoothstep(0.2, 0.28, window.y));
  float storey = step(0.9, Hash(vec2(floor(cell.y), floor(house * 31.0))));  // a few floors are at work
  float on = step(0.8 - 0.45 * storey, lit) * (0.3 + 0.7 * Hash(floor(cell) + 3.0));
  vec3 tone = mix(_Windows.rgb, vec3(0.62, 0.78, 1.0), step(0.8, Hash(floor(cell) * 1.7 + house)));
  float blur = clamp(length(fwidth(cell)) * 1.2, 0.0, 1.0);
  vec3 sum = Tint.rgb * vec3(0.006, 0.007, 0.013) + tone * mix(pane * on, 0.07 + storey * 0.12, blur) * 0.9;
  sum += vec3(0.05, 0.026, 0.022) * exp(-abs(WorldPlace.y) * 0.06);  // the street's own glow from below
  Output = vec4(mix(ToSeen(sum), _FogColor.rgb, FogAt(WorldPlace) * 0.75), 1.0);
}
