// A picture in other colours: its hue turned back by so many degrees, its saturation and value multiplied.
@queue Transparent

@texture _MainTex white
@float fHue 0
@float fSat 1
@float fVal 1
@include Common/Hue

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  vec4 picture = texture(_MainTex, Uv);
  Output = vec4(HueTurned(picture.rgb, -fHue, fSat) * fVal, picture.a) * Tint;
}
