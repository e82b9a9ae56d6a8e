// Moves each pixel of a map by what red and green of the deformation differ from a half.
@texture _OriginalTex black
@texture _DeformationTex grey
passed vec2 Uv;

@pass Main
@vertex
void main() {
  Uv = VertexUv;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
void main() { Output = texture(_OriginalTex, Uv + texture(_DeformationTex, Uv).rg - 0.5); }
