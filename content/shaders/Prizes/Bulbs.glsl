// Three sets of lamps, drawn in red, green and blue, each of which shines in a colour of its own.
@queue Transparent

@texture _MainTex black
@colour _RedTint 1 1 1 1
@colour _GreenTint 1 1 1 1
@colour _BlueTint 1 1 1 1

@pass Main
@blend add
@cull off
@include Common/PlainPass
void main() {
  vec4 lamps = texture(_MainTex, Uv);
  Output = vec4(mat3(_RedTint.rgb, _GreenTint.rgb, _BlueTint.rgb) * lamps.rgb, lamps.a);
}
