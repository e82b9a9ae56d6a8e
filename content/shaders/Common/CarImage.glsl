// A car as a wet road or a polished floor mirrors it. Texture coordinates below 0 stand for what is no paint: -1 dark,
// -2 headlamps, -3 tail lamps, and -4 wheels, whose y is how bright they are. The shader sets kUp: -1 draws it upside
// down; and kFading: how much fainter it is for each metre of height, as a power of two. What fades has no bright lamps
// either.
passed vec3 Normal;
passed vec2 Uv;
passed float Strength;

@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  gl_Position = ToScreen(place * vec3(1.0, kUp, 1.0));
  Strength = exp2(-kFading * place.y);
  Normal = TurnToWorld(VertexNormal);
  Uv = VertexUv;
}
@fragment
void main() {
  vec3 normal = normalize(Normal), light;
  if (Uv.x >= 0.0) {
    light = ToLinear(textureLod(_MainTex, Uv, 0.0).rgb) * (0.2 + 0.12 * normal.y);
  } else if (Uv.x > -1.5 || Uv.x < -3.5) {
    light = vec3(0.004 + Uv.y * 0.15);
  } else {
    light = (Uv.x > -2.5 ? vec3(1.6, 1.5, 1.3) : vec3(2.0, 0.07, 0.05)) * (kFading > 0.0 ? 0.06 : 1.0);
  }
  Output = vec4(ToSeen(light * Strength), 1.0);
}
