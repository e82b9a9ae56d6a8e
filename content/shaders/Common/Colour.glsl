// Light adds up in linear values; textures and the screen hold values as the eye grades them.

vec3 ToLinear(vec3 seen) { return seen * seen; }

// Bright light fades into white instead of breaking off.
vec3 ToSeen(vec3 light) {
  vec3 bent = light * (1.0 + light * 0.11) / (1.0 + light);
  return sqrt(bent * 1.45);
}
