// The scene's fog, as its Surroundings set it. _FogCoefs: slope and offset over the distance, density, power.
uniform vec4 _FogCoefs;
uniform vec4 _FogColor;

float FogAt(vec3 worldPlace) {
  float depth = clamp(distance(worldPlace, CameraPlace.xyz) * _FogCoefs.x + _FogCoefs.y, 0.0, 1.0);
  return _FogCoefs.z * pow(depth, max(_FogCoefs.w, 0.001));
}

vec3 Fogged(vec3 colour, vec3 worldPlace) { return mix(colour, _FogColor.rgb, FogAt(worldPlace)); }
