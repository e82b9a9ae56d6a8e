// Lamps. Corners hold the colour, and in alpha how much it shines; what doesn't shine is a mirror.
@float _Brightness 1
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
  float clean = clamp(_DamageThreshold, 0.0, 1.0);
  vec3 base = ToLinear(Tint.rgb) * mix(vec3(0.75, 0.55, 0.25), vec3(1.0), clean);   // old lenses go yellow
  vec3 sum = base * CarLight(normal) * 0.5 +
             Surrounding(mirrored, 1.0) * (base * 0.9 + Fresnel(facing)) * _ReflectionIntensity;
#if DETAIL > 400
  // The ribs of a lens, from near.
  float rib = WorldPlace.y * 420.0;
  base *= 1.0 + sin(rib) * 0.35 * clamp(1.5 - fwidth(rib) * 0.6, 0.0, 1.0);
#endif
  sum += base * (Tint.a * Tint.a * _Brightness * (0.3 + 0.7 * clean) * (1.5 + 4.0 * facing * facing));
  return Finished(sum);
}
