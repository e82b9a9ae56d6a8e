// What a car mirrors, for the fragment half. Where a surface bends quickly the picture is blurred, so that
// creases don't sparkle. What is nearly white on the screen may have been much brighter light.
vec3 Surrounding(vec3 direction, float blur) {
  float bend = log2(max(length(fwidth(direction)) * float(textureSize(_Cube, 0).x) * 0.5, 1.0));
  vec3 seen = textureLod(_Cube, direction, max(blur, bend)).rgb;
  vec3 light = seen * seen * 0.69;
  return light * (1.0 + 3.0 * light * light) / (1.02 - light);
}
