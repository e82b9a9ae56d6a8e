// The polished floor of a room. What was drawn upside down below shows through, the more the flatter one looks
// at it. Its mesh needs a corner every metre or so.
@detail 600 400
@queue Opaque+150
@texture _MainTex grey                       // the floor from above
@vector _Mirror 0.14 0.62 0 0                // how much shows through, from above and from the side
@include Common/Room
passed vec2 Uv;
passed vec4 Shade;

@pass Main
@blend premultiplied
@depth test write
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  gl_Position = ToScreen(place);
  float aslant = 1.0 - normalize(CameraPlace.xyz - place).y;
  float through = mix(_Mirror.x, _Mirror.y, aslant * aslant * aslant);
  Uv = OnPlan(place);
  Shade = vec4(RoomLight(place) * (1.0 - through * 0.6), 1.0 - through);
}
@fragment
void main() { Output = vec4(ReadPicture(_MainTex, Uv, 1.0).rgb * Shade.rgb, Shade.a); }
