// The halo of lamps in damp air. All of them are one mesh of tiny squares, each of which turns to the camera
// and grows.
@queue Transparent+10
@colour _Color 1 0.85 0.64 1
@float _Size 2.6
passed vec2 Spot;
passed float Strength;

@pass Main
@blend add
@depth test
@cull off
@vertex
void main() {
  vec3 middle = ToWorld(VertexPosition);
  Spot = VertexUv * 2.0 - 1.0;
  float way = distance(middle, CameraPlace.xyz);
  Strength = VertexColour.a * clamp(1.25 - way / 700.0, 0.15, 1.0);
  vec3 nearer = (CameraPlace.xyz - middle) / way * 0.6;
  vec3 beside = vec3(Spot, 0.0) * mat3(ViewMatrix);   // right and up in the picture
  gl_Position = ToScreen(middle + nearer + beside * _Size * (0.7 + way * 0.004));
}
@fragment
void main() {
  float from = length(Spot), halo = pow(max(1.0 - from, 0.0), 3.0) * 0.35, core = exp(-from * from * 90.0);
  Output = vec4(_Color.rgb * ((halo + core) * Strength), 1.0);
}
