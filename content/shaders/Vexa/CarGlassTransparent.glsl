// Tinted glass: it darkens what is behind it and mirrors what stands around.
@queue Transparent-20
@colour _Tint 0.012 0.016 0.02 0.62            // alpha: how dark it is
@include Common/Car
@include Common/Wear

@pass Main
@blend premultiplied
@depth test write
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  float fresnel = Fresnel(facing) * 1.5, dirt = Wear(Uv);
  float lamp = max(dot(mirrored, normalize(_DirectionalLightDir.xyz)), 0.0);
  vec3 coat = Surrounding(mirrored, 0.0) * fresnel +
              _CoatSpecColor.rgb * (pow(lamp, 900.0) * 6.0 * _SpecIntensity);
  vec3 glass = coat * _ReflectionIntensity * (1.0 - dirt) +
               mix(_Tint.rgb, kRust, dirt) * CarLight(normal);
  return vec4(ToSeen(glass), clamp(_Tint.a + (1.0 - facing) * 0.25 + dirt, 0.0, 1.0));
}
