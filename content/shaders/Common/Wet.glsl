// What lies wet mirrors the picture that RoadMirror has drawn of the scene from below.
@texture _RoadMirror black

// Bright things are brighter than the picture can hold, and so weigh more in a dull mirror.
vec3 Mirrored(vec2 pixel, vec2 ripple) {
  vec3 seen = textureLod(_RoadMirror, pixel * TargetSize.zw + ripple, 0.0).rgb;
  return seen * (0.62 + 0.6 * seen);
}
