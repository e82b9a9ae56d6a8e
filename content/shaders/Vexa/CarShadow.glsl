// The soft dark under a car, deepest where its tyres stand. Drawn on a square one unit wide that lies on the
// road.
@queue Transparent-50
@float _Strength 0.93
passed vec2 Spot;

@pass Main
@blend alpha
@depth test
@offset -1
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Spot = VertexUv * 2.0 - 1.0;
}
@fragment
void main() {
  // A box with soft edges; the square is half as wide again as the car.
  vec2 from = max(abs(Spot) - vec2(0.42, 0.62), 0.0) / vec2(0.55, 0.36);
  float dark = 1.0 - smoothstep(0.0, 1.0, length(from));
  Output = vec4(0.0, 0.0, 0.0, dark * dark * _Strength);
}
