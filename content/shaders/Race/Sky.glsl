// The night over the city: its glow at the horizon, thin clouds that catch it, and stars. For a cube around the
// camera; it comes last, so that only what is left of the picture pays for it.
@queue Cutout+50
@detail 600 400
@texture _Clouds black
@colour _Top 0.015 0.025 0.085 1
@colour _Middle 0.09 0.11 0.28 1
@colour _Horizon 0.56 0.27 0.33 1
@include Common/Noise

@pass Main
@include Common/SkyPass
void main() {
  vec3 direction = normalize(Direction);
  float height = abs(direction.y), low = 1.0 / (1.0 + height * 7.0), lowest = low * low * low;
  vec3 colour = mix(_Top.rgb, _Middle.rgb, min(low * 1.9 - 0.2, 1.0));
  colour = mix(colour, _Horizon.rgb, lowest * (0.85 - 0.15 * direction.x));
  vec2 overhead = direction.xz / (height + 0.14);
  float cloud = max(texture(_Clouds, overhead * 0.11 + Clock.x * 0.0012).r - 0.48, 0.0);
  colour += (_Horizon.rgb * low + 0.05) * (cloud * min(height * 9.0, 1.0));
#if DETAIL >= 600
  vec2 place = direction.xz / (height + 0.8) * 260.0;
  float star = smoothstep(0.992, 1.0, Hash(floor(place))) * smoothstep(0.32, 0.05, length(fract(place) - 0.5));
  colour += star * smoothstep(0.12, 0.45, height) * max(0.7 - cloud * 4.0, 0.0);
#endif
  colour += (fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5) / 200.0;   // against bands
  Output = vec4(colour, 1.0);
}
