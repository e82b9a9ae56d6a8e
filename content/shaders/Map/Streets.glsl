// Streets in the light of their lamps, with cars on two lanes. A corner's alpha is how much traffic there is; without
// any it is plain paving.
@queue Background+10
@include Common/City
@include Common/Noise
passed vec3 Way;   // along, across, haze
passed vec4 Light;

@pass Main
@blend alpha
@depth off
@vertex
void main() {
  Way = vec3(VertexUv, HazeAt(VertexPosition));
  Light = VertexColour;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
void main() {
  float lane = Way.y > 0.0 ? 1.0 : -1.0, across = abs(Way.y);
  float along = (Way.x * lane + Clock.x * 0.22) * 7.0;
  float car = step(Hash(vec2(floor(along), lane)), Light.a * 0.6) * clamp(1.4 - abs(fract(along) - 0.5) * 6.0, 0.0, 1.0) *
              clamp(1.4 - abs(across - 0.38) * 5.0, 0.0, 1.0);
  vec3 paving = Light.a > 0.0 ? Light.rgb * mix(0.62, 0.3 + 0.55 * across * across, Light.a) + 0.04 : Light.rgb;
  vec3 colour = mix(paving, lane > 0.0 ? vec3(1.0, 0.98, 0.9) : vec3(1.0, 0.16, 0.1), car);
  Output = vec4(Hazy(colour, Way.z), clamp((1.0 - across) / fwidth(Way.y), 0.0, 1.0));
}
