// What lies behind everything: a cubemap over a sky that is brightest at the horizon. For a cube that the camera stands
// in, however small or far away.
@queue Background
@cubemap _Cube
@colour _Top 0.01 0.015 0.04 1
@colour _Horizon 0.09 0.1 0.17 1
@colour _Bottom 0.02 0.02 0.03 1
@float _Stars 0.6
@include Common/Noise
passed vec3 Direction;

@pass Main
@depth test
@cull off
@vertex
void main() {
  Direction = VertexPosition;
  vec4 place = ProjectionMatrix * vec4(mat3(ViewMatrix) * VertexPosition * CameraForward.w * 0.5, 1.0);
  gl_Position = vec4(place.xy, place.w * 0.999999, place.w);
}
@fragment
void main() {
  vec3 direction = normalize(Direction);
  float height = direction.y;
  vec3 colour = height > 0.0 ? mix(_Horizon.rgb, _Top.rgb, pow(height, 0.45)) : mix(_Horizon.rgb, _Bottom.rgb, min(-height * 8.0, 1.0));
  if (height > 0.02 && _Stars > 0.0) {
    vec2 place = direction.xz / (height + 0.35) * 170.0;
    float bright = Hash(floor(place));
    float near = 1.0 - smoothstep(0.05, 0.35, length(fract(place) - 0.5));
    colour += _Stars * near * smoothstep(0.985, 1.0, bright) * smoothstep(0.02, 0.3, height);
  }
  Output = vec4(colour + texture(_Cube, direction).rgb, 1.0);
}
