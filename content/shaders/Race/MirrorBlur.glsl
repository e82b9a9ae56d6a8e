// Makes the wet road's picture soft: rough water draws things out towards the eye.
@detail 600 400
@texture _MainTex black
passed vec2 Uv;

@pass Main
@depth off
@cull off
@vertex
void main() {
  Uv = VertexUv;
  gl_Position = vec4(VertexPosition.xy * 2.0, 0.0, 1.0);
}
@fragment
#if DETAIL >= 600
const int kSteps = 10;
#else
const int kSteps = 4;
#endif

void main() {
  vec3 sum = vec3(0.0);
  for (int i = 0; i < kSteps; ++i) {
    float along = (float(i) + 0.5) / float(kSteps) * 2.0 - 1.0, side = float(i % 2) * 2.0 - 1.0;
    sum += textureLod(_MainTex, Uv + vec2(side * 0.0018, along * (0.5 + 0.5 * abs(along)) * 0.032), 0.0).rgb;
  }
  Output = vec4(sum / float(kSteps), 1.0);
}
