// What years leave on a surface: where the damage picture is above the threshold, rust or dirt shows. At
// threshold 1 all is as new.
@texture _DamageTex black
@float _DamageThreshold 1
@float _DamageThresholdMul 1
@float _DamageSpecMul 1
const vec3 kRust = vec3(0.16, 0.06, 0.022), kDust = vec3(0.13, 0.11, 0.085);

float Wear(vec2 place) {
  if (_DamageThreshold >= 1.0) return 0.0;
#if DETAIL == 400
  return (1.0 - _DamageThreshold) * 0.3;
#else
  return clamp((textureLod(_DamageTex, place, 0.0).r - _DamageThreshold) * _DamageThresholdMul, 0.0, 1.0);
#endif
}
