// A colour turned round the colour wheel, and its saturation multiplied.
vec3 HueTurned(vec3 colour, float degrees_, float saturation) {
  const vec3 grey = vec3(0.57735);
  vec3 light = grey * dot(grey, colour), hue = colour - light;
  float turn = radians(degrees_);
  return light + saturation * (hue * cos(turn) + cross(grey, hue) * sin(turn));
}
