// The evening sky: violet above, gold around the sun, and clouds that are lit from below. For a dome around the camera;
// it comes last, so that only what is left of the picture pays for it.
@queue Cutout+50
@texture _Clouds black   // red: how thick they are; green: the same a little nearer to the sun
@include Common/Sunlight
passed vec3 Direction;

@pass Main
@depth test
@cull off
@vertex
void main() {
  Direction = VertexPosition;
  vec4 place = ProjectionMatrix * vec4(mat3(ViewMatrix) * VertexPosition, 1.0);
  gl_Position = vec4(place.xy, place.w * 0.999999, place.w);
}
@fragment
void main() {
  vec3 direction = normalize(Direction);
  float height = max(direction.y, 0.0), low = 1.0 / (1.0 + height * 4.5);
  float sunward = max(dot(direction, kToSun) * 0.5 + 0.5, 0.0), near = sunward * sunward;
  near *= near;
  vec3 horizon = mix(kHazeAway, kHazeAtSun, near);
  vec3 colour = mix(vec3(0.17, 0.23, 0.44), vec3(0.47, 0.45, 0.62), min(low * 1.5 - 0.15, 1.0));
  colour = mix(colour, horizon, low * low * low * (0.75 + 0.25 * near));

  float halo = near * near;
  halo *= halo;
  vec2 overhead = direction.xz / (height + 0.10);
  vec2 cloud = texture(_Clouds, overhead * vec2(0.05, 0.035) + Clock.x * 0.0006).rg;
  float thick = clamp(cloud.r * 2.6 - 1.15, 0.0, 1.0) * min(height * 14.0, 1.0);
  float lit = clamp((cloud.r - cloud.g) * 3.0 + 0.35 + 0.5 * near, 0.0, 1.0);
  vec3 shaded = mix(vec3(0.42, 0.36, 0.50), vec3(0.72, 0.46, 0.42), near);
  colour = mix(colour, mix(shaded, vec3(1.0, 0.74, 0.50), lit), thick * 0.8);

  float disc = clamp((sunward - 0.99965) * 12000.0, 0.0, 1.0);
  colour += vec3(1.0, 0.62, 0.28) * (halo * halo * 0.55 + halo * 0.18) + disc;
  colour += (fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5) / 200.0;   // against bands
  Output = vec4(colour, 1.0);
}
