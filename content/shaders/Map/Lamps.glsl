// The halos of the city's lamps. Each is a point that grows into a square; its colour's alpha is its size.
@queue Transparent
@include Common/City
passed vec2 Spot;
passed vec3 Light;

@pass Main
@blend add
@depth test
@cull off
@vertex
void main() {
  float blink = VertexUv2.x > 0.0 ? 1.0 - 0.9 * fract(Clock.x * 0.7 - VertexUv2.x) : 1.0;
  float size = VertexColour.a * 0.42 * length(WorldMatrix[0].xyz);
  Spot = VertexUv;
  Light = VertexColour.rgb * _Tint.rgb * blink * (1.0 - HazeAt(VertexPosition));
  vec3 middle = ToWorld(VertexPosition);
  gl_Position = ToScreen(middle + normalize(CameraPlace.xyz - middle) * size + vec3(Spot * size, 0.0));
}
@fragment
void main() {
  float from2 = dot(Spot, Spot), halo = max(1.0 - from2, 0.0), core = halo / (1.0 + from2 * 42.0);
  Output = vec4(Light * (halo * halo * 0.14 + core * 1.1) + core * core * 0.7 * max(Light.r, max(Light.g, Light.b)), 1.0);
}
