// The same upside down, as a polished floor mirrors it: blurred, and the higher, the fainter.
@queue Background+520
@include Common/RoomSurface
const float kUp = -1.0;

@pass Main
@cull front
@vertex
@include Common/RoomVertex
@fragment
void main() {
  float height = UvAndHeight.z;
#if PICTURE
  vec3 seen = textureLod(_MainTex, UvAndHeight.xy, 4.0).rgb * Shade * (1.0 - height * 0.1);
#else
  vec3 seen = Shade * max(1.0 - height * 0.45, 0.15);
#endif
  Output = vec4(seen, 1.0);
}
