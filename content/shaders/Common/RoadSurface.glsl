// What a strip's road is made of, whatever it looks like: its picture, the wheels' tracks and its lines. For the fragments'
// code of a shader that has the textures _MainTex and _Plain, which is the same without mipmaps, a passed vec2 Ground with
// x and z, and two constants: kFromAfar is the picture's mean, and kFineness says how soon it is all that can be seen.
const float kLane = 2.1, kEdge = 4.35, kTrack = 0.8;   // from the middle; a wheel from the middle of its lane

vec3 PlainGrain(vec2 uv) {
  float pixel = fwidth(uv.x) + fwidth(uv.y);   // what is finer than that would flicker
  return mix(texture(_Plain, uv).rgb, kFromAfar, clamp(pixel * kFineness - 0.3, 0.0, 1.0));
}

// Mipmaps are dear in software.
vec3 Grain(vec2 uv) {
#if DETAIL >= 600
  return texture(_MainTex, uv).rgb;
#else
  return PlainGrain(uv);
#endif
}

float FromWheel() { return abs(abs(abs(Ground.x) - kLane) - kTrack); }

// How much of a pixel a painted line covers. `fine` is the number of pixels to the metre.
float Line(float from, float half_, float fine) {
  return clamp((half_ - abs(from)) * fine + 0.5, 0.0, min(half_ * 2.0 * fine, 1.0));
}

float StartLine(vec2 fine) {
  float across = Ground.y - _StripEnds.x;
  return step(abs(Ground.x), kEdge) * (Line(across - 0.14, 0.14, fine.y) + Line(across + 0.4, 0.03, fine.y));
}

float Chequers(vec2 fine) {
  vec2 wave = abs(fract(vec2(Ground.x, Ground.y - _StripEnds.y) / 1.1 + 0.25) - 0.5) - 0.25;
  vec2 square = clamp(wave * 2.2 * fine, -1.0, 1.0);
  return 0.5 + 0.5 * square.x * square.y;
}
