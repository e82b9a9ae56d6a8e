// A picture laid over what is behind it.
@queue Transparent
@include Common/Flat

@pass Main
@blend alpha
@cull off
@vertex
@include Common/FlatVertex
@fragment
void main() { Output = FlatColour(); }
