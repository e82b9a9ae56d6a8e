// The light that falls on a surface: from all around, and from the four lights that matter most there. Linear.
@include Common/Colour
uniform vec4 _Ambient;

// How much of a light arrives, and from where.
float Arriving(int light, vec3 worldPlace, out vec3 towards) {
  if (LightPlaces[light].w == 0.0) {
    towards = -LightDirections[light].xyz;
    return 1.0;
  }
  vec3 way = LightPlaces[light].xyz - worldPlace;
  float length2 = dot(way, way), range = LightPlaces[light].w;
  towards = way * inversesqrt(max(length2, 1e-6));
  float edge = LightDirections[light].w;
  float cone = edge > -1.0 ? smoothstep(edge, mix(edge, 1.0, 0.3), -dot(towards, LightDirections[light].xyz)) : 1.0;
  float fade = clamp(1.0 - length2 / (range * range), 0.0, 1.0);
  return cone * fade * fade / (1.0 + 12.0 * length2 / (range * range));
}

vec3 LightOn(vec3 worldPlace, vec3 normal) {
  vec3 sum = ToLinear(_Ambient.rgb) * (0.75 + 0.25 * normal.y);
  for (int i = 0; i < 4; ++i) {
    vec3 towards;
    float arriving = Arriving(i, worldPlace, towards);
    sum += LightColours[i].rgb * (arriving * max(dot(normal, towards), 0.0));
  }
  return sum;
}

// Reflections of the lights themselves, for a surface that is this sharp (8: dull, 500: polished).
vec3 GlintOn(vec3 worldPlace, vec3 normal, vec3 toCamera, float sharpness) {
  vec3 sum = vec3(0.0);
  for (int i = 0; i < 4; ++i) {
    vec3 towards;
    float arriving = Arriving(i, worldPlace, towards);
    float facing = max(dot(normal, normalize(towards + toCamera)), 0.0);
    sum += LightColours[i].rgb * (arriving * pow(facing, sharpness) * (sharpness + 8.0) * 0.04);
  }
  return sum;
}
