// The wet asphalt of the strip, with its lines and its grooves of rubber.
@queue Opaque+20
@detail 600 400
@feature START FINISH

@texture _MainTex grey          // grain, patches, puddles
@texture _Plain grey            // the same without mipmaps, which are dear in software
@include Common/Trackside
@include Common/Wet
passed vec2 Ground;             // x and z
passed vec3 Even;
passed vec2 LampAndFog;

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), up = vec3(0.0, 1.0, 0.0);
  Ground = place.xz;
  Even = EvenLight(place, up);
  LampAndFog = vec2(Abreast(place, up), FogAt(place));
  gl_Position = ToScreen(place);
}
@fragment
const vec3 kFromAfar = vec3(0.5), kFineness = vec3(170.0, 30.0, 12.0);
@include Common/RoadSurface

// Tyres have laid it down: thick where cars launch, thin towards the end.
float Rubber(float patches) {
  float fromWheel = FromWheel();
  float laid = clamp(1.0 - Ground.y / 420.0, 0.5, 1.0);
  float rubber = clamp(1.35 - fromWheel * 3.6 + (patches - 0.5) * 0.7, 0.0, 1.0) * 0.7 * laid;
#if START
  vec3 streaks = Grain(Ground * vec2(0.42, 0.004));
  float wander = abs(fromWheel + (streaks.b - 0.8) * 0.2);
  float fresh = smoothstep(0.5, 0.1, wander) * smoothstep(0.25, 0.6, streaks.g);
  float tail = smoothstep(45.0, 4.0, Ground.y);
  rubber = max(rubber, tail * (fresh + 0.5 * streaks.b * step(abs(Ground.x), kEdge)));
  rubber = min(rubber, 1.0) * smoothstep(-30.0, -12.0, Ground.y + streaks.g * 10.0);
#endif
  return rubber;
}

float Paint() {
  vec2 fine = 1.0 / (fwidth(Ground) + 1e-4);
  float side = abs(Ground.x);
  float dashed = Line(Ground.x - 10.4, 0.07, fine.x) * step(fract(Ground.y * 0.16), 0.4);
  float paint = Line(min(abs(side - kEdge), abs(side - 0.11)), 0.055, fine.x) + dashed;
#if START
  paint += StartLine(fine);
#endif
#if FINISH
  paint = Chequers(fine);
#endif
  return min(paint, 1.0);
}

void main() {
  vec2 uv = vec2(Ground.x, Ground.y * _RoadFlow.x + _RoadFlow.y) / 8.0;
  vec3 grain = Grain(uv);
#if DETAIL >= 600
  grain.r = mix(grain.r, PlainGrain(uv * 3.0).r, 0.5);
  grain.gb = mix(grain.gb, texture(_Plain, uv * vec2(0.31, 0.125) + 0.4).gb, 0.45);
#endif
  float rubber = Rubber(grain.g), paint = Paint() * (0.55 + 0.5 * grain.g);
  float base = mix(0.13 + grain.r * 0.15 + grain.g * 0.11, 0.92, paint) * (1.0 - 0.72 * rubber);
  vec3 light = Even + kLamp * (LampAndFog.x * Pool(Ground.y) * 1.15);

  // A film of water lies everywhere, and more in the low places. It mirrors most where it is seen flat.
  vec2 way = Ground - CameraPlace.xz;
  float away = 1.0 - CameraPlace.y * inversesqrt(dot(way, way) + CameraPlace.y * CameraPlace.y);
  float wet = 0.5 + 0.5 * grain.b - 0.25 * paint;
  float shine = wet * (0.3 + 0.62 * away * away * away);
  vec3 mirrored = Mirrored(gl_FragCoord.xy, vec2(0.006, 0.05) * (grain.r - 0.5) * (1.15 - grain.b));
  vec3 colour = light * (base * (1.0 - 0.6 * shine)) + mirrored * shine;
  Output = vec4(mix(colour, _FogColor.rgb, LampAndFog.y), 1.0);
}
