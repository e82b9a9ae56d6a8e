// Moves each pixel of a map by what red and green of the deformation differ from a half.
@texture _OriginalTex black
@texture _DeformationTex grey

@pass Main
@include Common/PlainPass
void main() { Output = texture(_OriginalTex, Uv + texture(_DeformationTex, Uv).rg - 0.5); }
