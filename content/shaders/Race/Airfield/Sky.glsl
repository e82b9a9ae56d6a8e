// The evening sky: violet above, gold around the sun, and clouds that are lit from below. For a dome around the camera;
// it comes last, so that only what is left of the picture pays for it.
@queue Cutout+50
@detail 600 400
@texture _Clouds black
@include Common/Sunlight

@pass Main
@include Common/SkyPass
void main() {
  vec3 direction = normalize(Direction);
  float height = max(direction.y, 0.0), low = 1.0 / (1.0 + height * 4.5);
  float sunward = max(dot(direction, kToSun) * 0.5 + 0.5, 0.0), near = sunward * sunward;
  vec3 horizon = mix(kHazeAway, kHazeAtSun, near);
  near *= near;
  vec3 colour = mix(vec3(0.26, 0.41, 0.66), vec3(0.62, 0.68, 0.80), min(low * 1.5 - 0.15, 1.0));
  colour = mix(colour, horizon, low * low * (0.9 + 0.1 * near));

  float halo = near * near;
  halo *= halo;
  colour = mix(colour, vec3(1.0, 0.76, 0.56), halo * 0.6);
  halo *= halo;
  colour = mix(colour, vec3(1.0, 0.96, 0.78), halo * 0.9);
  vec2 overhead = direction.xz / (height + 0.10);
  vec2 place = overhead * vec2(0.06, 0.04) + Clock.x * 0.0006;
  float thick = texture(_Clouds, place).r - 0.54;
#if DETAIL >= 600
  thick += (texture(_Clouds, place * vec2(3.7, 4.3)).r - 0.5) * 0.16;
#endif
  float cover = clamp(thick * 5.0, 0.0, 1.0) * min(height * 12.0, 1.0);
  // The sun shines through where they are thin.
  float lit = clamp(1.05 - thick * 2.6, 0.0, 1.0);
  vec3 shaded = mix(vec3(0.56, 0.55, 0.68), vec3(0.78, 0.56, 0.52), near);
  colour = mix(colour, mix(shaded, mix(vec3(0.92, 0.76, 0.74), vec3(1.0, 0.86, 0.62), near), lit), cover * 0.85);

  float disc = clamp((sunward - 0.99985) * 16000.0, 0.0, 1.0);
  colour = mix(colour, vec3(1.0, 0.99, 0.92), disc);
  colour += (fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5) / 200.0;   // against bands
  Output = vec4(colour, 1.0);
}
