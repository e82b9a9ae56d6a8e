// What is too fine or too far for triangles: grass, bunting, trees, hills, and what lies at sea. In a corner's colour,
// alpha is how much the sun shines through it.
@queue Transparent-20
@texture _MainTex white
@feature PASSING
@texture _Passing white   // the same, drawn out sideways

@include Common/Strip
@include Common/Sunlight
passed vec2 Uv;
passed vec3 Light;
passed vec4 Fog;

@pass Main
@blend alpha
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), look = normalize(place - CameraPlace.xyz);
  float through = max(dot(look, kToSun), 0.0);
  Uv = VertexUv;
  Light = VertexColour.rgb * (GroundLight(1.0) + kSun * (VertexColour.a * through * through * 0.5));
  Fog = HazeBefore(place);
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  vec4 picture = texture(_MainTex, Uv);
#if PASSING
  picture = Passing(picture, texture(_Passing, Uv));
#endif
  Output = vec4(mix(picture.rgb * Light, Fog.rgb, Fog.a), picture.a);
}
