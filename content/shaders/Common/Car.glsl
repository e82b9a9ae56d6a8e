// How cars are lit. Each scene hands its lights to the car's materials; what stands here is a strip at night.
// Directions point towards the light, colours are linear and may be brighter than 1.
//
// Detail 400 is for drawing in software, 401 for other races, and 500 for cars that stand still.
@detail 600 401 400
@include Common/Colour
@include Common/Fog
@texture _MainTex white
@vector _DirectionalLightDir 0.35 0.8 0.45 0
@colour _DirectionalLightColor 0.55 0.48 0.38 1
@vector _DirectionalLightDir2 -0.5 0.6 -0.6 0
@colour _DirectionalLightColor2 0.10 0.14 0.26 1
@vector _SpecLightDir2 -0.6 0.7 -0.3 0
@colour _AmbientLightColor 0.012 0.013 0.02 1   // from below
@colour _MidLightColor 0.07 0.08 0.13 1        // from above
@colour _RimLightColor 0.4 0.45 0.6 1
@colour _BaseSpecColor 1 1 1 1
@colour _CoatSpecColor 1 0.95 0.85 1           // alpha: how strong
@float _ReflectionIntensity 1
@float _SpecIntensity 1
@float _OnStrip 0                              // 1 in a race, where the paint also mirrors
@colour _StripLights 1.3 1.55 2.1 1            // the long light above either side,
@colour _StripRoad 0.14 0.16 0.26 1            // the road,
@colour _StripPools 0.8 0.55 0.3 1             // the lamps' light on it,
@float _StripSun 0                             // and a low sun
@cubemap _Cube black
@texture _ScrollTex black                      // lamps that pass overhead, and how far the car has come
@float _ScrollTexOffset 0
@float _ScrollTexInfluenceAmount 0
@matrix _CubeRotationMatrix
@matrix _ParaboloidView

@feature PARABOLOID
@texture _FrontParaboloid black
@texture _RearParaboloid black

passed vec4 WorldPlace;   // w: how much fog lies before it
passed vec3 Normal;
passed vec2 Uv;

// What lies in the shade under a car, where neither light nor dust show. Its pictures have no alpha there.
const vec3 kShade = vec3(0.0007);

float Power8(float x) { x *= x; x *= x; return x * x; }

// The light from above, as what is polished mirrors it. It is held back in bright places, or chrome would be white.
vec3 Sky() {
  vec3 sky = _MidLightColor.rgb + _DirectionalLightColor.rgb * 0.28;
  return sky * 1.5 / (1.0 + sky.g * 1.8);
}

float Fresnel(float facing) {
  float away = 1.0 - facing;
  return 0.04 + 0.96 * away * away * away * away * away;
}

// Close to the road a car mirrors its own shadow.
float Grounded(vec3 direction) {
  return mix(1.0, clamp(WorldPlace.y * 1.2, 0.0, 1.0), clamp(-direction.y * 3.0 + 0.2, 0.0, 1.0));
}

vec4 Finished(vec3 light) { return vec4(mix(ToSeen(light), _FogColor.rgb, WorldPlace.w), 1.0); }
