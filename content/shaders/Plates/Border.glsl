// The border of a number plate. What is white in the picture takes the tint; the rest keeps its own grey.
@texture _MainTex white
@colour _Tint 1 1 1 1

@pass Main
@blend alpha
@include Common/PlainPass
void main() {
  vec4 border = texture(_MainTex, Uv);
  Output = vec4(border.rgb * mix(vec3(1.0), _Tint.rgb, smoothstep(0.75, 1.0, border.g)), border.a);
}
