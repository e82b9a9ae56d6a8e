// A pass for a dome around the camera, behind all else. The shader that takes it in adds the fragments' code.
passed vec3 Direction;

@depth test
@cull off
@vertex
void main() {
  Direction = VertexPosition;
  vec4 place = ProjectionMatrix * vec4(mat3(ViewMatrix) * VertexPosition, 1.0);
  gl_Position = vec4(place.xy, place.w * 0.999999, place.w);
}
@fragment
