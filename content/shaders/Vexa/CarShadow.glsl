// The soft dark under a car, deepest where its tyres stand. Drawn on a square one unit wide that lies on the
// road. Its tint says where the tyres are, from -1 to 1: along the car in red and green, across it in blue.
@queue Transparent-50
@float _Strength 0.93

@pass Main
@blend alpha
@depth test
@offset -1
@include Common/PlainPass
void main() {
  // A box with soft edges, and a darker spot under each tyre.
  vec2 from = max(abs(Spot) - vec2(0.42, 0.68), 0.0) / vec2(0.56, 0.31);
  float dark = 1.0 - smoothstep(0.0, 1.0, length(from));
  vec2 tyre = vec2(abs(Spot.x) - ObjectTint.z, min(abs(Spot.y - ObjectTint.x), abs(Spot.y - ObjectTint.y))) / vec2(0.2, 0.15);
  float under = max(1.0 - dot(tyre, tyre), 0.0);
  Output = vec4(0.0, 0.0, 0.0, mix(dark * _Strength, 1.0, under * under));
}
