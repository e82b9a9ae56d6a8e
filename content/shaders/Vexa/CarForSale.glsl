// The sign in the windscreen.
@include Common/Car

@pass Main
@cull off
@include Common/CarPass
vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
  return Finished(ToLinear(texture(_MainTex, Uv).rgb) * (CarLight(normal) + 0.25));
}
