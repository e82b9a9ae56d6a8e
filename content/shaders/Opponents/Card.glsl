// A side of a card. It goes over into the tint's colour by the tint's alpha: dark when he is beaten, white in a turn.
@queue Transparent
@include Common/Flat
@colour _Tint 1 1 1 0

@pass Main
@blend alpha
@cull off
@include Common/FlatPass
void main() {
  vec4 colour = FlatColour();
  Output = vec4(mix(colour.rgb, _Tint.rgb, _Tint.a), colour.a);
}
