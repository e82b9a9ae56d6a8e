// Rust, where the red of its picture is above the threshold: first a stain, then bare metal. Green is its grain.
@texture _SourceTex white
@texture _RustTex black
@float _Threshold 1
@float _ThresholdMul 1
@float _SpecMul 1.5   // how much of the gloss it takes

@pass Main
@include Common/BakePass
void main() {
  vec4 paint = texelFetch(_SourceTex, ivec2(gl_FragCoord.xy), 0);
  vec2 pattern = textureLod(_RustTex, Uv, 0.0).rg;
  float depth = clamp((pattern.r - _Threshold) * _ThresholdMul, 0.0, 1.0) + (pattern.g - 0.5) * 0.22;
  float stain = smoothstep(0.2, 0.55, depth), bare = smoothstep(0.52, 0.58, depth);
  vec3 rust = mix(vec3(0.5, 0.235, 0.1), vec3(0.25, 0.13, 0.09), smoothstep(0.55, 0.95, depth));
  vec3 colour = mix(paint.rgb, paint.rgb * vec3(0.62, 0.45, 0.32) + vec3(0.16, 0.09, 0.04), stain * 0.6);
  Output = vec4(mix(colour, rust * (0.75 + 0.5 * pattern.g), bare), paint.a * max(1.0 - stain * _SpecMul, 0.0));
}
