// Lamps behind their lens. Corners hold the colour, and in alpha how much it shines when the lamps are on.
@float _Brightness 1
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  vec3 base = ToLinear(Tint.rgb);
  float clean = clamp(_DamageThreshold, 0.25, 1.0);
  vec3 lens = Surrounding(mirrored, 0.0) * (Fresnel(facing) * 1.3 + base * 0.25);
  vec3 sum = base * CarLight(normal) * 0.7 + lens * _ReflectionIntensity;
  sum += base * (Tint.a * _Brightness * clean * (1.5 + 5.0 * facing * facing));
  return Finished(sum);
}
