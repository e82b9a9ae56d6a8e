// What all of the map's city shares. Its own places are x east, y up and z north.
@colour _Tint 1 1 1 1
const vec3 kHaze = vec3(0.07, 0.075, 0.16);

float HazeAt(vec3 place) { return clamp((place.z - 1.2) * 0.17, 0.0, 0.8); }
vec3 Hazy(vec3 colour, float haze) { return mix(colour, kHaze, haze) * _Tint.rgb; }
