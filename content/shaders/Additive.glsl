// Light that is added to what is behind it: glows, flares, sparks.
@queue Transparent
@include Common/Flat

@pass Main
@blend add
@cull off
@include Common/FlatPass
void main() { Output = FlatColour(); }
