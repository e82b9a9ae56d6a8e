// All that is neither paint nor glass: plastic, chrome, grilles, number plates. Alpha is how much it mirrors; what has
// none lies in the shade. On metal Uv.y, from 0.075 to 0.175, is how near an edge is: there the picture is the same all
// the way up.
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
  float mirror = surface.a * _Mirror, metal = mirror * mirror * mirror;
  bool rusts = metal > 0.5;
  float worn = rusts ? Rust(Grain * 1.9, Uv.y * 10.0 - 0.75) : Wear(Grain * 1.3);
  vec3 base = ToLinear(surface.rgb);
  base = rusts ? Rusty(base, worn) : mix(base, kDust * 0.25, worn * 0.4);
  float polish = max(1.0 - worn * _DamageSpecMul, 0.0);
  metal *= polish;
  vec3 tint = mix(vec3(Fresnel(facing) * (0.1 + 1.6 * mirror) * polish), base, metal);
  vec3 sum = base * CarLight(normal) * (1.0 - metal * 0.96) + base * (0.25 * (1.0 - _Mirror));
  sum += min(Surrounding(mirrored, max(3.0 - mirror * 6.0, 0.0)), 3.0) * tint * (1.0 - metal * 0.65) * (_ReflectionIntensity * Grounded(mirrored));
  sum += base * Gleam(mirrored) * (metal * _ReflectionIntensity);
  sum += Glints(normal, mirrored) * (mirror * mirror * polish);
  return Finished(surface.a > 0.0 || _Mirror == 0.0 ? sum : kShade);
}
