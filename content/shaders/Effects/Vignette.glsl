// Darkens the picture towards its corners. _RadiusX and _RadiusY weigh the distance from the middle, _Scale stretches
// it, and _Power says how late the dark sets in.
@queue Transparent-100
@float _Scale 2
@float _Power 3
@float _RadiusX 0.5
@float _RadiusY 1

@pass Main
@blend alpha
@depth off
@cull off
@include Common/PlainPass
void main() {
  vec2 fromMiddle = OnScreen * vec2(_RadiusX, _RadiusY) * (_Scale * 0.5);
  Output = vec4(0.0, 0.0, 0.02, min(pow(dot(fromMiddle, fromMiddle), _Power * 0.5), 1.0) * 0.75);
}
