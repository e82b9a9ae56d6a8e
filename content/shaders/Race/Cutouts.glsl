// What is far, or too fine for triangles: palms, cranes and the bridge. Their pictures hold their light.
@queue Transparent-20
@texture _MainTex white
passed vec2 Uv;

@pass Main
@blend alpha
@cull off
@vertex
void main() {
  Uv = VertexUv;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
void main() { Output = texture(_MainTex, Uv); }
