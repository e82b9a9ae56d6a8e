// A picture with holes: fences, leaves, nets. It hides what is behind it, unlike a transparent one.
@queue Cutout
@include Common/Flat
@float _Edge 0.5

@pass Main
@cull off
@include Common/FlatPass
void main() {
  Output = FlatColour();
  if (Output.a < _Edge) discard;
  Output.a = 1.0;
}
