// Walls, stands, posts and boards. CUTOUT leaves out what is clear in the picture.
@feature CUTOUT
@include Common/Scenery
const float kUp = 1.0;

@pass Main
@vertex
@include Common/SceneryVertex
@fragment
void main() {
  vec4 picture = texture(_MainTex, Uv);
#if CUTOUT
  if (picture.a < 0.4) discard;
#endif
  Output = vec4(Fogged(ToSeen(SceneryLight(picture)), WorldPlace), 1.0);
}
