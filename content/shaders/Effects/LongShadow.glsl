// A car's shadow on the ground, from the outline that the low sun sees of it. It only takes the sun's share of the
// light, and is softer the farther it lies from the car.
//
// It has two layers, with the shadows that fade with speed between them. What is no darker than those lies below
// them, where a corner's alpha is 0, and is hidden by them; what is darker lies above, where it is 1. So nothing gets
// darker than in one shadow.
@queue Transparent-52
@detail 600 400
@texture _MainTex black
@vector _Softness 0 0 1 0       // from which height of the outline on, how many of its pixels for each height; the sun
@texture _Other black           // the outline of a car whose shadow has been drawn, and its place on this one
@vector _OtherPlace 1 1 0 0
@vector _OtherSoftness 0 0 1 0
@include Common/Strip
@include Common/Sunlight

passed vec2 Uv;
passed vec3 Left;    // what a full shadow leaves of the light that is seen
passed vec2 Layer;   // from how dark to how dark it draws
passed vec2 Beside;  // half a pixel of an outline: without mipmaps, which are dear in software, two places are mixed

@pass Main
@blend multiply
@depth test
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Uv = VertexUv;
  Beside = 0.5 / vec2(textureSize(_MainTex, 0));
  Left = mix(GroundLight(0.0) / GroundLight(1.0), vec3(1.0), FogAt(place));
  float fading = FadingShadow();
  Layer = VertexColour.a > 0.5 ? vec2(fading, 1.0) : vec2(0.0, fading);
  gl_Position = Layer.x < Layer.y ? ToScreen(place) : vec4(0.0, 0.0, 2.0, 1.0);   // nothing to draw: out of sight
}
@fragment
float Dark(sampler2D outline, vec2 place, vec4 softness) {
#if DETAIL >= 600
  return textureLod(outline, place, log2(1.0 + softness.y * max(place.y - softness.x, 0.0))).r * softness.z;
#else
  return (textureLod(outline, place + Beside, 0.0).r + textureLod(outline, place - Beside, 0.0).r) * (softness.z * 0.5);
#endif
}

void main() {
  float dark = Dark(_MainTex, Uv, _Softness);
  if (dark == 0.0) discard;
  float other = Dark(_Other, Uv * _OtherPlace.xy + _OtherPlace.zw, _OtherSoftness);
  vec3 all = vec3(1.0);
  float before = clamp(other, Layer.x, Layer.y), after = clamp(max(dark, other), Layer.x, Layer.y);
  Output = vec4(mix(all, Left, after) / mix(all, Left, before), 1.0);
}
