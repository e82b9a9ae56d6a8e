// The wet asphalt of the strip, with its lanes, grooves of rubber, lines and finish. What stands beside it
// has been drawn upside down below: the road lets that through where water lies.
@queue Opaque-50
@detail 600 400                              // plain computers do without the streaks of light
@texture _MainTex white                      // grain, patches, puddles
@vector _Lanes -2.1 2.1 0 0                  // x of their middles
@vector _Finish 402.325 804.65 0 0           // z of the lines
@colour _Horizon 0.16 0.11 0.13 1
@include Common/Strip

@pass Main
@include Common/Floor
float Band(float at, float middle, float half_, float soft) {
  return 1.0 - smoothstep(half_, half_ + soft, abs(at - middle));
}

// Streaks of light on the water: the lamps' mirror images, drawn out towards the eye until they touch.
float Streak(vec2 row, vec3 mirrored, float rough) {
  float reach = row.y / max(mirrored.y, 0.015);
  vec2 hit = WorldPlace.xz + mirrored.xz * reach;
  float side = (hit.x - row.x) / reach, between = 0.5 + 0.5 * cos(hit.y * (6.2832 / kLampStep));
  float lamps = mix(0.42, between * between, exp(-reach * 0.02 * rough));
  return exp(-side * side * 190.0 / rough) * lamps * smoothstep(0.0, 0.06, mirrored.y);
}

void main() {
  vec2 place = WorldPlace.xz;
  vec3 grain = texture(_MainTex, place * 0.31).rgb, wide = texture(_MainTex, place * 0.043).rgb;
  vec3 toCamera = normalize(CameraPlace.xyz - WorldPlace);
  float far = distance(CameraPlace.xyz, WorldPlace), crisp = 0.02 + far * 0.0012;

  vec3 base = vec3(0.036, 0.037, 0.041) * (0.55 + grain.r * 0.6 + wide.g * 0.5);
  // Tyres have laid down rubber where cars launch, thick and shining; towards the end it fades.
  float laid = mix(0.95, 0.4, smoothstep(20.0, 260.0, place.y)) * smoothstep(-22.0, -12.0, place.y);
  float rubber = 0.0;
  for (int lane = 0; lane < 2; ++lane) {
    float from = abs(abs(place.x - _Lanes[lane]) - 0.78);
    rubber = max(rubber, (1.0 - smoothstep(0.12, 0.34, from + (wide.g - 0.5) * 0.12)) * laid);
    rubber = max(rubber, Band(place.x, _Lanes[lane], 1.1, 0.6) * laid * 0.4);
  }
  base *= 1.0 - 0.72 * rubber;

  // Paint: edges, middle, start and finish.
  float worn = 0.55 + 0.45 * smoothstep(0.3, 0.6, grain.r * 0.6 + wide.g * 0.5);
  float line = max(Band(abs(place.x), 4.35, 0.06, crisp), Band(place.x, 0.0, 0.05, crisp));
  float inside = step(abs(place.x), 4.4);
  line = max(line, inside * Band(place.y, 2.55, 0.07, crisp));
  line = max(line, inside * Band(place.y, 2.0, 0.03, crisp));
  for (int i = 0; i < 2; ++i) {
    float behind = place.y - _Finish[i];
    vec2 square = floor(vec2(place.x, behind) / 0.55);
    float check = mod(square.x + square.y, 2.0), blur = clamp(far * 0.02 - 0.3, 0.0, 1.0);
    line = max(line, inside * step(0.0, behind) * step(behind, 2.2) * mix(check, 0.5, blur));
  }
  base = mix(base, vec3(0.42, 0.42, 0.40) * (1.0 - 0.5 * rubber), line * worn);

  // Water: a film everywhere, and puddles in the low places.
  float low = texture(_MainTex, place * vec2(0.021, 0.013)).g * 0.7 + wide.g * 0.3;
  float puddle = smoothstep(0.45, 0.85, low) * (1.0 - 0.7 * rubber);
  float film = 0.34 + 0.3 * rubber;
  vec2 rough = (grain.rg - 0.5) * 0.05 * (1.0 - puddle);
  vec3 normal = normalize(vec3(rough.x, 1.0, rough.y));
  vec3 mirrored = reflect(-toCamera, normal);
  mirrored.y = abs(mirrored.y);
  float away = 1.0 - max(dot(normal, toCamera), 0.0), fresnel = 0.03 + 0.97 * pow(away, 5.0);
  float wet = mix(film, 1.0, puddle);

  vec3 sum = base * (1.0 - 0.35 * puddle) * StripLight(WorldPlace, vec3(0.0, 1.0, 0.0));
#if DETAIL >= 600
  float dull = mix(1.6, 0.5, puddle);
  float streaks = Streak(kFarLamps, mirrored, dull) + 0.5 * Streak(kNearLamps, mirrored, dull);
  sum += _LampColour.rgb * (streaks * wet * (0.05 + fresnel) * 1.9 / (1.0 + far * 0.01));
#endif
  sum += _Horizon.rgb * (pow(1.0 - mirrored.y, 6.0) * fresnel * wet * 0.8);
  float through = clamp(fresnel * 1.5 * wet, 0.0, 0.85);
  float fog = FogAt(WorldPlace);
  Output = vec4(mix(ToSeen(sum), _FogColor.rgb, fog), 1.0 - through * (1.0 - fog));
}
