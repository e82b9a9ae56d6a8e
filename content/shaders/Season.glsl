// The pictures of a season: turned by fHue degrees round the colour wheel, with a shine that goes round their middle.
@queue Transparent

@texture _MainTex white
@float fHue 0
@float _Shine 0
@float _Rotation 0

passed vec2 Uv;
passed vec2 Across;
passed vec4 Tint;

@pass Piece
@blend alpha
@cull off

@vertex
void main() {
  Uv = VertexUv;
  Across = VertexUv2 - 0.5;
  Tint = VertexColour * ObjectTint;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}

@fragment
void main() {
  vec4 colour = texture(_MainTex, Uv);
  const vec3 grey = vec3(0.57735);
  float hue = radians(fHue), turn = radians(_Rotation);
  colour.rgb = mix(grey * dot(grey, colour.rgb), colour.rgb, cos(hue)) + cross(grey, colour.rgb) * sin(hue);
  float facing = dot(normalize(Across + 1e-5), vec2(sin(turn), cos(turn)));
  colour.rgb += _Shine * pow(abs(facing), 24.0);
  Output = colour * Tint;
}
