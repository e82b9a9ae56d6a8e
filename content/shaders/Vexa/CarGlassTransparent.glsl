// Tinted glass: it darkens what is behind it and mirrors what stands around.
@queue Transparent-20
@colour _Tint 0.012 0.018 0.02 0.5             // alpha: how dark it is
@include Common/Car
@include Common/Wear

@pass Main
@blend premultiplied
@depth test write
@include Common/CarPass
// At night little light falls into the cabin, or on the dirt.
const float kDirt = DETAIL < 500 ? 0.08 : 0.22, kDark = DETAIL == 400 ? 1.55 : DETAIL < 500 ? 1.25 : 1.0;

// The alpha of its corners is 1 for a window, and 0 for the clear lens of a lamp.
vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
  float fresnel = Fresnel(facing), dirt = Wear(Grain * 0.6) * kDirt;
#if PARABOLOID && DETAIL > 400
  // What passes is drawn larger than life, for the paint. In a dark pane, such a lamp would hide the driver.
  vec3 around = WithNear(mirrored, 0.0, SeenInParaboloid(mirrored) * 0.6);
#else
  vec3 around = Mirrored(mirrored);
#endif
#if DETAIL < 500
  around += Strip(normal, mirrored, facing) * (0.8 * _OnStrip);
#endif
  vec3 coat = (around * (fresnel * 0.5) + Glints(normal, mirrored) * 0.12) * (0.3 + 0.7 * Tint.a);
  vec3 glass = coat * (_ReflectionIntensity * (1.0 - dirt)) + (_Tint.rgb * Tint.a * 0.3 + kDust * dirt) * CarLight(normal);
  vec3 seen = Finished(glass).rgb;
  float covers = _Tint.a * kDark * Tint.a + fresnel * 0.6 + dirt;
  return vec4(seen, clamp(max(covers, seen.g), 0.0, 1.0));
}
