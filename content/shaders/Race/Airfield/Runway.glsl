// The old runway: slabs of concrete with tar between them, faded markings, and the rubber of the races. A corner's
// alpha tells SunOnGround what it lies in.
@queue Opaque+20
@detail 600 400
@feature START FINISH

@texture _MainTex grey   // red: grain; green: stains; blue: joints, and cracks. Eight metres of it
@texture _Plain grey     // the same without mipmaps, which are dear in software
@include Common/Strip
@include Common/Sunlight
passed vec2 Ground;             // x and z
passed vec4 Sunny;              // its light; alpha: how much of it is the sun's
passed vec4 Fog;

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Ground = place.xz;
  float sunny = SunOnGround(VertexColour.a);
  Sunny = vec4(GroundLight(sunny), sunny);
  Fog = HazeBefore(place);
  gl_Position = ToScreen(place);
}
@fragment
const vec3 kFromAfar = vec3(0.5, 0.5, 0.06), kFineness = vec3(170.0, 30.0, 60.0);
@include Common/RoadSurface

// Tyres have laid it down: thick where cars launch, thin towards the end.
float Rubber(float patches) {
  float fromWheel = FromWheel();
  float laid = clamp(1.0 - Ground.y / 420.0, 0.45, 1.0);
  float rubber = clamp(1.1 - fromWheel * 4.0 + (patches - 0.5) * 0.9, 0.0, 1.0) * 0.5 * laid;
#if START
  float tail = smoothstep(60.0, 4.0, Ground.y) * smoothstep(-30.0, -12.0, Ground.y);
  rubber = max(rubber, tail * clamp(1.5 - fromWheel * 7.0 + (patches - 0.5) * 1.3, 0.0, 1.0) * 0.8);
#endif
  return rubber;
}

float Paint(vec2 fine) {
  float side = abs(Ground.x);
  float paint = Line(min(abs(side - kEdge), side), 0.07, fine.x) + Line(Ground.x - 14.6, 0.3, fine.x) * 0.6;
#if START
  paint += StartLine(fine);
  // the bars at the runway's old threshold
  float bar = Line(abs(fract(Ground.x / 2.2) - 0.5) * 2.2, 0.6, fine.x);
  paint = max(paint, bar * Line(Ground.y - 29.0, 9.0, fine.y) * 0.5);
#endif
  return min(paint, 1.0);
}

void main() {
  vec2 uv = vec2(Ground.x, Ground.y * _RoadFlow.x + _RoadFlow.y) / 8.0, pixel = fwidth(Ground) + 1e-4, fine = 1.0 / pixel;
  vec3 grain = Grain(uv);
#if DETAIL >= 600
  grain.g = mix(grain.g, texture(_Plain, uv * vec2(0.37, 0.21) + 0.4).g, 0.5);
#endif
  float rubber = Rubber(grain.g), paint = Paint(fine) * clamp(grain.g * 1.6 - 0.1, 0.0, 1.0);
  float base = 0.62 + grain.r * 0.16 + grain.g * 0.2;
  vec3 surface = mix(mix(vec3(1.0, 0.96, 0.90) * base, vec3(0.95, 0.93, 0.88), paint), vec3(0.10, 0.10, 0.115), rubber);
#if FINISH
  vec3 chequers = mix(vec3(0.14, 0.14, 0.16), vec3(0.95, 0.93, 0.88), Chequers(fine)) * (0.8 + 0.25 * grain.g);
  float band = Line(Ground.x - 5.225, 10.725, fine.x) * Line(Ground.y - _StripEnds.y - 1.1, 1.1, fine.y);
  surface = mix(surface, chequers, band);
#endif
  float joint = Line(abs(fract(Ground.y / 4.0) - 0.5) * 4.0, 0.025, 1.0 / (pixel.y + _RoadFlow.z));
  float gap = max(grain.b * _RoadFlow.x, joint * 0.85);   // cracks would be drawn out into smears
  surface = mix(surface, vec3(0.24, 0.21, 0.16), gap);

  // It gleams where it lies between the eye and the sun, most where it is seen flat.
  vec2 way = Ground - CameraPlace.xz;
  float far = dot(way, way), flat_ = far / (far + CameraPlace.y * CameraPlace.y * 12.0);
  float towards = max(dot(way, kToSun.xz) * inversesqrt(far + 0.01), 0.0);
  towards *= towards;
  float gleam = Sunny.a * towards * towards * flat_ * (0.35 + grain.r * 0.5 + rubber * 0.5) * (1.0 - gap);
  vec3 colour = Sunny.rgb * surface + vec3(1.0, 0.62, 0.30) * (gleam * 0.95);
  Output = vec4(mix(colour, Fog.rgb, Fog.a), 1.0);
}
