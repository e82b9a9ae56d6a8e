// Land and water, with the light that lies on them. The picture's alpha is above a half on land.
@queue Background
@texture _MainTex black
@include Common/City
passed vec2 Uv;
passed vec3 Where;   // east, north, haze

@pass Main
@depth always write
@vertex
void main() {
  Uv = VertexUv;
  Where = vec3(VertexPosition.xz, HazeAt(VertexPosition));
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
// From 0 to 1 and back, without corners.
float Swell(float way) { return smoothstep(0.0, 1.0, abs(fract(way) * 2.0 - 1.0)); }

void main() {
  vec4 ground = texture(_MainTex, Uv);
  // Crests that hardly bend, each broken into glints of its own.
  float sway = Swell(Where.x * 1.7 + Where.y * 2.9 + Clock.x * 0.11);
  float crest = Swell(Where.y * 23.0 + sway * 0.9 + Clock.x * 0.35);
  float glint = Swell(Where.x * 5.3 + Where.y * 9.7 + sway - Clock.x * 0.13) * 0.5 + Swell(Where.x * 8.9 - Where.y * 14.3 + Clock.x * 0.21) * 0.5;
  float wave = crest * (0.35 + 0.9 * glint);
  vec3 calm = min(ground.rgb, vec3(0.035, 0.12, 0.21));
  vec3 water = calm * (0.9 + 0.2 * wave) + (ground.rgb - calm) * (0.35 + 1.3 * wave);
  float shore = clamp(1.0 - abs(ground.a - 0.49) * 26.0, 0.0, 1.0);
  vec3 colour = mix(water, ground.rgb, clamp((ground.a - 0.5) * 40.0 + 0.5, 0.0, 1.0)) + shore * vec3(0.1, 0.15, 0.2);
  Output = vec4(Hazy(colour, Where.z), 1.0);
}
