// Paint that has stood in the sun: chalky and dull where the blue of the mask is bright. Above 0.75, blue
// marks where the rust was: there it is grey with primer while the intensity is near _PrimerAt.
@texture _SourceTex white
@texture _VariationTex black
@float _Intensity 0
@float _PrimerAt 0.7
@float _SpecOffset 0.5   // how much gloss is left everywhere, at the worst
@float _SpecMul 3        // how quickly the rest goes

@pass Main
@include Common/BakePass
void main() {
  vec4 paint = texelFetch(_SourceTex, ivec2(gl_FragCoord.xy), 0);
  float weather = texelFetch(_VariationTex, ivec2(Uv * vec2(textureSize(_VariationTex, 0))), 0).b;
  float mended = clamp(weather * 4.0 - 3.0, 0.0, 1.0), faded = (weather > 0.755 ? 0.4 : weather) * _Intensity;
  float primer = mended * smoothstep(0.15, 0.05, abs(_Intensity - _PrimerAt));
  vec3 chalk = mix(paint.rgb, vec3(dot(paint.rgb, vec3(0.33))), 0.45) * 0.72 + vec3(0.20, 0.19, 0.17);
  float gloss = mix(1.0, _SpecOffset, _Intensity) * clamp(1.0 - faded * faded * _SpecMul, 0.0, 1.0);
  Output = mix(vec4(mix(paint.rgb, chalk, faded), paint.a * gloss), vec4(0.47, 0.47, 0.48, 0.1), primer);
}
