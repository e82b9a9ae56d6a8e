// A picture laid over what is behind it.
@queue Transparent
@include Common/Flat

@pass Main
@blend alpha
@cull off
@include Common/FlatPass
void main() { Output = FlatColour(); }
