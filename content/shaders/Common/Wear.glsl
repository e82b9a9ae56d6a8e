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

// Metal rusts from its edges, where `edge` is 1. First there are spots, which grow together.
float Rust(vec2 place, float edge) {
  if (_DamageThreshold >= 1.0) return 0.0;
#if DETAIL == 400
  float spots = 0.5;
#elif DETAIL < 500
  float spots = textureLod(_DamageTex, place, 1.0).r;
#else
  float spots = texture(_DamageTex, place).r * 0.6 + texture(_DamageTex, place * 4.3).r * 0.4;
#endif
  return clamp((spots + edge * 0.5 - 0.68 - _DamageThreshold * 0.8) * 6.0, 0.0, 1.0);
}

// Old metal is dull. Its rust is light where it begins, and dark where it has been for long.
float Dullness() { return clamp(1.0 - _DamageThreshold, 0.0, 1.0); }
vec3 Rusty(vec3 metal, float rust) {
  return mix(metal * mix(vec3(1.0), vec3(0.3, 0.265, 0.22), Dullness()), kRust * (1.7 - 1.1 * rust), rust);
}
