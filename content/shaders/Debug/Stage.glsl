// The polished floor on which a single car is shown: a pool of light that fades into the dark around it.
@queue Opaque-50
@colour _Dark 0.035 0.04 0.052 1
@include Common/Colour

@pass Main
// What stands on it was drawn upside down below, and shows through where its alpha is low.
@blend premultiplied
@depth test write
@include Common/PlainPass
void main() {
  float from = length(WorldPlace.xz), pool = exp(-from * from * 0.045);
  float ring = smoothstep(0.03, 0.0, abs(from - 3.1)) * 0.12;
  vec3 toCamera = normalize(CameraPlace.xyz - WorldPlace);
  float away = 1.0 - toCamera.y, through = (0.06 + 0.3 * pow(away, 3.0)) * pool;
  vec3 seen = mix(_Dark.rgb, ToSeen(vec3(0.055, 0.058, 0.068) * pool + ring), clamp(pool * 1.6, 0.0, 1.0));
  Output = vec4(seen * (1.0 - through), 1.0 - through);
}
