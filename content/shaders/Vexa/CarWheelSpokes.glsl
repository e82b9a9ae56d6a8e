// Rims, in the colour of their corners. Turning fast, they fade into a shimmering disc.
@queue Cutout
@float _BlurAmount 0
@include Common/Car
@include Common/Wear

@pass Main
@blend alpha
@depth test write
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  float worn = Wear(Uv);
  vec3 metal = mix(ToLinear(Tint.rgb), kRust, worn);
  vec3 halfway = normalize(normalize(_DirectionalLightDir.xyz) + toCamera);
  float shine = pow(max(dot(normal, halfway), 0.0), 40.0) * _SpecIntensity * (1.0 - worn);
  vec3 sum = metal * (CarLight(normal) * 0.55 + shine * 0.8) +
             Surrounding(mirrored, 2.0) * (metal * 0.9 + Fresnel(facing) * 0.4) *
                 (_ReflectionIntensity * (1.0 - worn) * Grounded(mirrored));
  return vec4(Finished(sum).rgb, 1.0 - _BlurAmount * 0.55);
}
