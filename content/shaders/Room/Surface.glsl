// The walls of a room, and what stands in it. After the car, which hides much of it.
@detail 600 400
@queue Opaque+100
@include Common/RoomSurface
const float kUp = 1.0;

@pass Main
@vertex
@include Common/RoomVertex
@fragment
void main() {
#if PICTURE
  Output = vec4(ReadPicture(_MainTex, UvAndHeight.xy, 1.0).rgb * Shade, 1.0);
#else
  Output = vec4(Shade, 1.0);
#endif
}
