// A pass that covers the whole of a car's baked texture. The shader that takes it in adds the fragments' code.
@depth off
@cull off
@vertex
out vec2 Uv;
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = VertexUv;
}
@fragment
in vec2 Uv;
