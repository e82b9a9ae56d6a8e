// A car's shadow on the ground, from the outline that the low sun sees of it. It only takes the sun's share of the
// light, and is softer the farther it lies from the car.
@queue Transparent-52
@texture _MainTex black
@vector _Softness 0 0 1 0       // from which height of the outline on, how many of its pixels for each height; the sun
@texture _Other black           // the outline of a car whose shadow has been drawn, and its place on this one
@vector _OtherPlace 1 1 0 0
@vector _OtherSoftness 0 0 1 0
@include Common/Sunlight

passed vec2 Uv;
passed vec3 Left;   // what a full shadow leaves of the light that is seen

@pass Main
@blend multiply
@depth test
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Uv = VertexUv;
  Left = mix(GroundLight(0.0) / GroundLight(1.0), vec3(1.0), FogAt(place));
  gl_Position = ToScreen(place);
}
@fragment
float Dark(sampler2D outline, vec2 place, vec4 softness) {
  return textureLod(outline, place, log2(1.0 + softness.y * max(place.y - softness.x, 0.0))).r * softness.z;
}

void main() {
  float dark = Dark(_MainTex, Uv, _Softness);
  if (dark == 0.0) discard;
  float other = Dark(_Other, Uv * _OtherPlace.xy + _OtherPlace.zw, _OtherSoftness);
  vec3 all = vec3(1.0);
  Output = vec4(mix(all, Left, max(dark, other)) / mix(all, Left, other), 1.0);
}
