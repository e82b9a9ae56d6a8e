// The glare around a lamp. Its square turns to the camera, and fades when the lamp, which shines along the
// object's z, looks elsewhere.
@queue Transparent+20
@colour _Color 1 0.95 0.85 1
passed vec2 Spot;
passed float Seen;

@pass Main
@blend add
@depth test
@cull off
@vertex
void main() {
  vec3 middle = ToWorld(vec3(0.0)), toCamera = CameraPlace.xyz - middle;
  float size = length(WorldMatrix[0].xyz), way = length(toCamera);
  float facing = dot(toCamera / way, normalize(WorldMatrix[2].xyz));
  Seen = smoothstep(0.05, 0.9, facing);
  size *= 0.35 + 0.65 * Seen;
  vec3 place = middle + toCamera / way * min(0.25, way * 0.5);
  vec3 beside = vec3(VertexPosition.xy, 0.0) * mat3(ViewMatrix);   // right and up in the picture
  gl_Position = ToScreen(place + beside * size);
  Spot = VertexUv * 2.0 - 1.0;
}
@fragment
void main() {
  float from = length(Spot), halo = pow(max(1.0 - from, 0.0), 2.5) * 0.55;
  float core = exp(-from * from * 60.0);
  float star = exp(-abs(Spot.y) * 34.0) * pow(max(1.0 - abs(Spot.x), 0.0), 2.0) * 0.55;
  Output = vec4(_Color.rgb * ((halo * 0.5 + core + star) * Seen * _Color.a), 1.0);
}
