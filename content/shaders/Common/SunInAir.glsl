// Smoke and dust in the light of a low sun, which shines through them: brightest where one looks towards it. Where
// there is no sun, they keep the colour that they have.
uniform vec4 _DirectionalEnvLightColor;
uniform vec4 _DirectionalEnvLightDir;

vec3 InSun(vec3 colour, vec3 place) {
  float towards = max(dot(normalize(place - CameraPlace.xyz), _DirectionalEnvLightDir.xyz), 0.0);
  float through = 0.4 + 0.6 * towards * towards * towards * towards;
  vec3 light = vec3(0.42, 0.42, 0.5) + sqrt(_DirectionalEnvLightColor.rgb) * through;
  return colour * mix(vec3(1.0), light, min(_DirectionalEnvLightColor.r * 4.0, 1.0));
}
