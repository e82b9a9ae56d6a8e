// Walls, stands, posts and boards. CUTOUT leaves out what is clear in the picture.
@feature CUTOUT
@include Common/Scenery
const float kUp = 1.0;

@pass Main
@vertex
@include Common/SceneryVertex
@fragment
void main() {
#if CUTOUT
  vec4 picture = texture(_MainTex, Uv, 0.8);   // a little out of focus
  if (picture.a < 0.45) discard;
  picture.rgb = mix(vec3(dot(picture.rgb, vec3(0.3, 0.55, 0.15))), picture.rgb, 0.72);
#else
  vec4 picture = texture(_MainTex, Uv);
#endif
  Output = vec4(Fogged(ToSeen(SceneryLight(picture)), WorldPlace), 1.0);
}
