// The halo of lamps in damp air. Each is a tiny square, which turns to the camera and grows; its colour's alpha is its
// size. Seen from below the road, as the mirror sees it, it is drawn out into a streak.
@queue Transparent+10
@float _Size 1.9
passed vec2 Spot;
passed vec4 Light;   // alpha: 1 in the mirror

@pass Main
@blend add
@cull off
@vertex
void main() {
  vec3 middle = ToWorld(VertexPosition);
  vec4 tint = VertexColour * ObjectTint;
  float way = distance(middle, CameraPlace.xyz), mirrored = step(CameraPlace.y, 0.0);
  Spot = VertexUv * 2.0 - 1.0;
  Light = vec4(tint.rgb * clamp(1.25 - way / 600.0, 0.2, 1.0), mirrored);
  vec2 size = tint.a * _Size * (0.7 + way * 0.005) * mix(vec2(1.0), vec2(0.7, 3.2), mirrored);
  vec3 nearer = (CameraPlace.xyz - middle) / way * min(tint.a * 2.0, 0.6);
  gl_Position = ToScreen(middle + nearer + vec3(Spot * size, 0.0) * mat3(ViewMatrix));
}
@fragment
void main() {
  float from2 = dot(Spot, Spot), halo = max(1.0 - from2, 0.0);
  halo *= halo;
  Output = vec4(Light.rgb * (halo * mix(0.045 + 1.1 / (1.0 + from2 * 70.0), 0.3 + halo * 0.9, Light.a)), 1.0);
}
