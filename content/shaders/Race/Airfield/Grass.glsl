// The dry ground around the runway, down to the beach. A corner's alpha tells SunOnGround what it lies in.
@queue Opaque+25
@texture _MainTex grey
@include Common/Strip
@include Common/Sunlight
passed vec2 Ground;
passed vec3 Dull;     // its colour where it is thin
passed vec3 Bright;   // and where the sun shines through it
passed vec4 Fog;

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  vec3 look = normalize(place - CameraPlace.xyz);
  float through = max(dot(look.xz, kToSun.xz), 0.0), sunny = SunOnGround(VertexColour.a);
  Ground = place.xz;
  Fog = HazeBefore(place);
  vec3 light = GroundLight(sunny * 1.5);   // blades stand up, and catch it
  Dull = VertexColour.rgb * light * 0.72;
  Bright = VertexColour.rgb * (light * 1.25 + kSun * (sunny * through * through * 0.3));
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  vec2 uv = vec2(Ground.x, Ground.y * _RoadFlow.x + _RoadFlow.y) / 16.0;
  float grain = texture(_MainTex, uv).r * 0.5 + texture(_MainTex, uv * 0.17).g * 0.8 - 0.15;
  Output = vec4(mix(mix(Dull, Bright, clamp(grain, 0.0, 1.0)), Fog.rgb, Fog.a), 1.0);
}
