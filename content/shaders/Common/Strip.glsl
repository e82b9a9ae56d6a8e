// The drag strip's lamps: two rows of posts beside the road, a light every 25 metres. All that stands there
// is lit by them without a light of its own. z runs along the strip.
@include Common/Colour
@include Common/Fog
@colour _LampColour 1 0.84 0.62 1
@colour _Sky 0.035 0.045 0.085 1           // light from all around
const float kLampStep = 25.0;
const vec2 kFarLamps = vec2(-4.6, 8.4), kNearLamps = vec2(13.0, 8.4);   // x and height of each row

float LampAt(vec2 row, float along, vec3 place, vec3 normal) {
  vec3 way = vec3(row - place.xy, along - place.z);
  float length2 = dot(way, way), facing = max(dot(normal, way) * inversesqrt(length2) * 0.85 + 0.15, 0.0);
  float down = clamp(way.y * inversesqrt(length2) * 1.35 - 0.15, 0.0, 1.0);   // they shine downwards
  return facing * down * down / (1.0 + length2 * 0.024);
}

vec3 StripLight(vec3 place, vec3 normal) {
  float near = floor(place.z / kLampStep + 0.5) * kLampStep, next = near + kLampStep * sign(place.z - near);
  float light = LampAt(kFarLamps, near, place, normal) + LampAt(kFarLamps, next, place, normal) +
                0.5 * (LampAt(kNearLamps, near, place, normal) + LampAt(kNearLamps, next, place, normal));
  return _LampColour.rgb * (light * 2.4) + _Sky.rgb * (0.7 + 0.3 * normal.y);
}
