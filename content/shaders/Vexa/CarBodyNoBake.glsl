// All that is neither paint nor glass: plastic, chrome, grilles, number plates. Alpha is how much it mirrors.
@texture _MainTex white
@include Common/Car
@include Common/Wear

@pass Main
@vertex
@include Common/CarVertex
@fragment
@include Common/CarMirror
void main() {
  vec4 surface = texture(_MainTex, Uv);
  float worn = Wear(Uv);
  vec3 base = mix(ToLinear(surface.rgb), kRust, worn), normal = normalize(Normal);
  float mirror = surface.a * mix(1.0, 0.2 * _DamageSpecMul, worn);
  vec3 toCamera = normalize(CameraPlace.xyz - WorldPlace), mirrored = reflect(-toCamera, normal);
  float metal = mirror * mirror * mirror, facing = max(dot(normal, toCamera), 0.0);
  vec3 tint = mix(vec3(Fresnel(facing) * (0.15 + mirror)), base * 1.1, metal);
  vec3 halfway = normalize(normalize(_DirectionalLightDir.xyz) + toCamera);
  float shine = pow(max(dot(normal, halfway), 0.0), 60.0) * mirror * _SpecIntensity;
  vec3 sum = base * CarLight(normal) * (1.0 - metal * 0.85) + _BaseSpecColor.rgb * shine * 0.4 +
             Surrounding(mirrored, (1.0 - mirror) * 4.0) * tint * _ReflectionIntensity * Grounded(mirrored);
  Output = Finished(sum);
}
