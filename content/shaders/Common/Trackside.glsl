// The light of the drag strip: a row of lamps on either side, one every 25 metres, floodlights at the start and the
// finish, and the night sky. z runs along the strip. Colours are as they are seen, and all but the pools under the
// lamps is worked out at the corners, which is what lets a computer without a graphics card keep up.
@include Common/Fog
@include Common/Strip
const float kLampStep = 25.0, kLampHeight = 8.4;
const vec2 kLampRows = vec2(-2.2, 12.0);   // x of the far one and the near one
const vec3 kLamp = vec3(1.0, 0.76, 0.48), kFlood = vec3(0.80, 0.88, 1.0), kNight = vec3(0.25, 0.29, 0.46);

// 1 under a lamp, 0 halfway to the next.
float Pool(float z) {
  float near = abs(fract(z / kLampStep) * 2.0 - 1.0);
  return near * near * near * (3.0 - 2.0 * near);
}

// What a surface gets from the lamps when it is abreast of them.
float Abreast(vec3 place, vec3 normal) {
  vec2 sideways = kLampRows - place.x;
  float above = kLampHeight - place.y;
  vec2 facing = (normal.x * sideways + normal.y * above) * inversesqrt(sideways * sideways + above * above);
  vec2 reach = 1.0 / (1.0 + sideways * sideways * 0.016);
  return dot(clamp(facing * 0.6 + 0.5, 0.0, 1.0) * reach, vec2(1.0, 0.6)) * smoothstep(-1.0, 2.0, above);
}

// What it gets wherever it stands between two lamps.
vec3 EvenLight(vec3 place, vec3 normal) {
  vec2 fromEnds = (place.z - _StripEnds.xy) / 34.0;
  float beside = (place.x - 2.0) / 30.0;
  float flood = exp(-min(fromEnds.x * fromEnds.x, fromEnds.y * fromEnds.y) - beside * beside);
  float facing = 0.62 + 0.28 * normal.y - 0.42 * normal.x * sign(place.x - 4.0);
  return kNight * facing + kFlood * (0.42 * flood * facing) + kLamp * (0.16 * Abreast(place, normal));
}
