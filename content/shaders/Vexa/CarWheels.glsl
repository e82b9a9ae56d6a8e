// Tyre and brake, painted on the wheel's face. Turning fast, the pattern runs together into rings.
@float _BlurAmount 0
@queue Opaque-1
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
  // Straight to the right of its middle, the picture has what each ring looks like at speed.
  vec2 ring = vec2(0.5 + length(Uv - 0.5), 0.5);
#if DETAIL == 400
  vec4 surface = textureLod(_MainTex, _BlurAmount > 0.5 ? ring : Uv, 1.0);
#else
  vec4 surface = mix(texture(_MainTex, Uv), textureLod(_MainTex, ring, 1.0), _BlurAmount);
#endif
  float worn = Wear(Uv * 1.5) * 0.7 * (1.0 - _BlurAmount * 0.5), mirror = surface.a * (1.0 - worn);
  vec3 base = mix(ToLinear(surface.rgb), mix(kDust * 0.3, kRust, step(0.6, surface.a)), worn);
  float sheen = Power8(max(dot(mirrored, _DirectionalLightDir.xyz) * 0.5 + 0.5, 0.0)) * _SpecIntensity;
  vec3 sum = base * (CarLight(normal) + _MidLightColor.rgb * 0.5) +
             (Horizon(normal) * Fresnel(facing) * 0.12 + _DirectionalLightColor.rgb * (sheen * 0.03)) * (1.0 - worn) +
             base * Horizon(mirrored) * (mirror * _ReflectionIntensity);
  // A tyre's inner side gets a little of the light beside the car: all black, it would look like a hole.
  return Finished(surface.a > 0.0 ? sum : kShade * 6.0);
}
