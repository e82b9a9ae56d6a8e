// What years leave on a surface: where the damage picture is above the threshold, rust or dirt shows. At
// threshold 1 all is as new.
@texture _DamageTex black
@float _DamageThreshold 1
@float _DamageThresholdMul 1
@float _DamageSpecMul 1
const vec3 kRust = vec3(0.09, 0.045, 0.025);

float Wear(vec2 uv) {
  if (_DamageThreshold >= 1.0) return 0.0;
  return clamp((texture(_DamageTex, uv).r - _DamageThreshold) * _DamageThresholdMul, 0.0, 1.0);
}
