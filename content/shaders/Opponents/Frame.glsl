// The front of an opponent's card, before anything is written on it. What is red in the picture takes the tint.
@texture _MainTex white
@colour _Tint 1 0 0 1

@pass Main
@include Common/PlainPass
void main() {
  vec4 colour = texture(_MainTex, Uv);
  float red = max(colour.r - colour.g, 0.0);
  Output = vec4(colour.rgb - vec3(red, 0.0, 0.0) + red * _Tint.rgb, colour.a);
}
