// The same upside down, as the wet road mirrors it. It is drawn before the road, which lets it through.
@queue Background+500
@include Common/Scenery
const float kUp = -1.0;

@pass Main
@cull front
@vertex
@include Common/SceneryVertex
@fragment
void main() {
  // Water is never quite still: what stands high is lost.
  vec3 light = SceneryLight(texture(_MainTex, Uv)) * 0.9 * exp(-WorldPlace.y * 0.05);
  Output = vec4(Fogged(ToSeen(light), WorldPlace), 1.0);
}
