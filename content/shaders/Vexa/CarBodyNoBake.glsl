// All that is neither paint nor glass: plastic, chrome, grilles, number plates. Alpha is how much it mirrors.
@float _Mirror 1   // 0 for a picture whose alpha means nothing
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
#if DETAIL < 500
  vec4 surface = textureLod(_MainTex, Uv, 1.0);
#else
  vec4 surface = texture(_MainTex, Uv);
#endif
  float mirror = surface.a * _Mirror, metal = mirror * mirror * mirror, worn;
  vec3 base = ToLinear(surface.rgb);
  if (metal > 0.5) {
    worn = Rust(Grain * 1.9, Uv.y * 10.0 - 0.75);
    base = Rusty(base, worn);
  } else {
    worn = Wear(Grain * 1.3);
    base = mix(base, kDust * 0.25, worn * 0.4);
  }
  float polish = max(1.0 - worn * _DamageSpecMul, 0.0);
  metal *= polish;
  vec3 tint = mix(vec3(Fresnel(facing) * (0.1 + 1.6 * mirror) * polish), base, metal);
  vec3 sum = base * CarLight(normal) * (1.0 - metal * 0.96) + base * (0.25 * (1.0 - _Mirror));
  sum += min(Surrounding(mirrored, max(3.0 - mirror * 6.0, 0.0)), 3.0) * tint * (1.0 - metal * 0.65) * (_ReflectionIntensity * Grounded(mirrored));
  sum += base * Gleam(mirrored) * (metal * _ReflectionIntensity);
  return Finished(sum + Glints(normal, mirrored) * (mirror * mirror * polish));
}
