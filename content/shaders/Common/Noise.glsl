// Numbers from 0 to 1 that look random, and stay the same for the same place.

float Hash(vec2 place) {
  vec3 p = fract(place.xyx * 0.1031);
  p += dot(p, p.yzx + 33.33);
  return fract((p.x + p.y) * p.z);
}

float Noise(vec2 place) {
  vec2 cell = floor(place), inside = fract(place);
  inside = inside * inside * (3.0 - 2.0 * inside);
  return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), inside.x),
             mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), inside.x), inside.y);
}

// Coarse and fine together.
float Clouds(vec2 place) { return Noise(place) * 0.55 + Noise(place * 2.3 + 7.1) * 0.3 + Noise(place * 5.1 + 3.7) * 0.15; }
