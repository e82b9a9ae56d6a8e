// Darkens the picture towards its corners. _RadiusX and _RadiusY weigh the distance from the middle, _Scale stretches
// it, and _Power says how late the dark sets in.
@queue Transparent-100
@float _Scale 2
@float _Power 3
@float _RadiusX 0.5
@float _RadiusY 1
passed vec2 FromMiddle;

@pass Main
@blend alpha
@depth off
@cull off
@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  FromMiddle = gl_Position.xy / gl_Position.w * 0.5 * vec2(_RadiusX, _RadiusY) * _Scale;
}
@fragment
void main() { Output = vec4(0.0, 0.0, 0.02, min(pow(length(FromMiddle), _Power), 1.0) * 0.75); }
