// The pictures of a season: turned by fHue degrees round the colour wheel, with a shine that goes round their middle.
@queue Transparent

@texture _MainTex white
@float fHue 0
@float _Shine 0
@float _Rotation 0
@include Common/Hue

@pass Piece
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  vec4 colour = texture(_MainTex, Uv);
  colour.rgb = HueTurned(colour.rgb, fHue, 1.0);
  float turn = radians(_Rotation);
  float facing = dot(normalize(Uv2 - 0.5 + 1e-5), vec2(sin(turn), cos(turn)));
  colour.rgb += _Shine * pow(abs(facing), 24.0);
  Output = colour * Tint;
}
