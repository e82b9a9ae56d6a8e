// All that is neither paint nor glass: plastic, chrome, grilles, number plates. Alpha is how much it mirrors.
@include Common/Car
@include Common/Wear

@pass Main
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  vec4 surface = texture(_MainTex, Uv);
  float worn = Wear(Uv);
  vec3 base = mix(ToLinear(surface.rgb), kRust, worn);
  float mirror = surface.a * mix(1.0, 0.2 * _DamageSpecMul, worn);
  float metal = mirror * mirror * mirror;
  vec3 tint = mix(vec3(Fresnel(facing) * (0.15 + mirror)), base * 1.1, metal);
  vec3 halfway = normalize(normalize(_DirectionalLightDir.xyz) + toCamera);
  float shine = pow(max(dot(normal, halfway), 0.0), 60.0) * mirror * _SpecIntensity;
  vec3 sum = base * CarLight(normal) * (1.0 - metal * 0.85) + _BaseSpecColor.rgb * shine * 0.4 +
             Surrounding(mirrored, (1.0 - mirror) * 4.0) * tint * _ReflectionIntensity * Grounded(mirrored);
  return Finished(sum);
}
