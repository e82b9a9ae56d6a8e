// Letters whose tint changes between two heights of the screen, which runs from -1 to 1.
@queue Transparent

@texture _MainTex white
@float _Top 1
@float _Bottom -1
@colour _TopColour 1 1 1 1
@colour _BottomColour 1 1 1 1

passed vec2 Uv;
passed vec4 Tint;

@pass Main
@blend alpha
@cull off

@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = VertexUv;
  Tint = VertexColour * mix(_BottomColour, _TopColour, (gl_Position.y - _Bottom) / (_Top - _Bottom));
}

@fragment
void main() { Output = texture(_MainTex, Uv) * Tint; }
