// Tyre and brake, painted on the wheel's face. Turning fast, the pattern runs together.
@float _BlurAmount 0
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  vec4 surface = texture(_MainTex, Uv);
  if (_BlurAmount > 0.0) {  // the same ring elsewhere, several times
    vec2 out2 = Uv - 0.5;
    vec4 ring = surface;
    for (int i = 1; i < 6; ++i) {
      float angle = float(i) * 1.0472;
      ring += texture(_MainTex, mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * out2 + 0.5);
    }
    surface = mix(surface, ring / 6.0, _BlurAmount);
  }
  float worn = Wear(Uv);
  vec3 base = mix(ToLinear(surface.rgb), kRust, worn);
  float mirror = surface.a * (1.0 - worn);
  vec3 tint = mix(vec3(Fresnel(facing) * 0.4), base, mirror);
  vec3 sum = base * CarLight(normal) +
             Surrounding(mirrored, 4.0 - 2.0 * mirror) * tint * (_ReflectionIntensity * Grounded(mirrored));
  return Finished(sum);
}
