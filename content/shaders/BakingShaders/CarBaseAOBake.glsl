// The shade in gaps and corners, from the mask's alpha.
@texture _MainTex white

@pass Main
@blend multiply
@include Common/BakePass
void main() { Output = vec4(textureLod(_MainTex, Uv, 0.0).aaa, 1.0); }
