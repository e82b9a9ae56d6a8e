// The last hour of sun over the airfield: it stands low over the sea, on the side of -x. Colours are as they are seen,
// and light is worked out at the corners, which is what lets a computer without a graphics card keep up.
@include Common/Fog
const vec3 kToSun = vec3(-0.889, 0.200, 0.412);
const vec3 kSun = vec3(1.0, 0.66, 0.36) * 1.6, kSky = vec3(0.40, 0.44, 0.60);
const vec3 kHazeAtSun = vec3(1.0, 0.66, 0.38), kHazeAway = vec3(0.62, 0.50, 0.58);

// What a surface gets from the sun and the sky, and a little from the dry ground below.
vec3 Sunlit(vec3 normal) {
  float above = normal.y * 0.5 + 0.5;
  return kSun * max(dot(normal, kToSun), 0.0) + mix(vec3(0.30, 0.21, 0.17), kSky, above);
}

// What the ground gets. It is rough enough to catch more of a low sun than a flat surface would. In a shadow sunny is 0.
vec3 GroundLight(float sunny) { return kSky * 0.64 + kSun * (0.4 * sunny); }

// The haze at the end of a look, which is golden towards the sun.
vec3 Haze(vec3 direction) {
  float near = dot(direction, kToSun) * 0.5 + 0.5;
  return mix(kHazeAway, kHazeAtSun, near * near);
}

// Colour: that of the haze before a place; alpha: how much it hides.
vec4 HazeBefore(vec3 place) { return vec4(Haze(normalize(place - CameraPlace.xyz)), FogAt(place)); }
