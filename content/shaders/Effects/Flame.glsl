// A soft spot of fire in its corners' colour. It hides some of what is behind it, so that it keeps its colour in
// front of bright smoke.
@queue Transparent+14

@pass Main
@blend premultiplied
@cull off
@include Common/PlainPass
void main() {
  float heat = smoothstep(1.0, 0.0, dot(Spot, Spot));
  float thick = Tint.a * heat * heat;
  Output = vec4((Tint.rgb + 0.12 * heat) * thick, thick * 0.55);
}
