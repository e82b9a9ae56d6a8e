// Puffs of smoke. All four corners of one stand at its middle; VertexData is its size, its alpha, its turn and the
// share of its life that is over.
@queue Transparent
@texture _MainTex white
@colour _Lit 0.86 0.82 0.78 1
@colour _Shade 0.36 0.37 0.46 1
@include Common/SunInAir
passed vec2 Spot;
passed vec2 Uv;
passed vec3 State;   // alpha, age, height above the road
passed vec3 Light;

@pass Main
@blend alpha
@depth test
@cull off
@vertex
void main() {
  float age = VertexData.w, turn = VertexData.z * 3.0;
  Spot = VertexUv * 2.0 - 1.0;
  Uv = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * Spot * 0.24 + fract(VertexData.x * vec2(91.7, 57.3));
  float radius = VertexData.x * mix(0.3, 1.0, sqrt(age));
  vec3 middle = VertexPosition + vec3(0.0, radius * 0.3, 0.0);
  vec3 place = middle + vec3(Spot, 0.0) * mat3(ViewMatrix) * radius;
  float clearOfLens = smoothstep(0.8, 2.6, distance(middle, CameraPlace.xyz));
  State = vec3(VertexData.y * smoothstep(0.0, 0.4, age) * (1.0 - age * age) * clearOfLens, age, place.y);
  Light = InSun(vec3(1.0), middle);
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  vec2 noise = texture(_MainTex, Uv).rg;
  float round_ = max(1.0 - dot(Spot, Spot), 0.0);
  float thick = clamp(round_ * (0.25 + noise.r * 1.1 + noise.g * 0.4) - 0.08 - State.y * 0.2, 0.0, 1.0);
  float lit = clamp(0.45 + Spot.y * 0.35 + (noise.g - 0.5) * 0.6, 0.0, 1.0);
  Output = vec4(mix(_Shade.rgb, _Lit.rgb, lit) * Light, thick * round_ * State.x * 0.65 * smoothstep(0.0, 0.22, State.z));
}
