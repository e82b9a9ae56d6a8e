// Light that is added to what is behind it: glows, flares, sparks.
@queue Transparent
@include Common/Flat

@pass Main
@blend add
@cull off
@vertex
@include Common/FlatVertex
@fragment
void main() { Output = FlatColour(); }
