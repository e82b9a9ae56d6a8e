// Fresh paint. With two colours, the primary one covers the red or the green of the mask.
@texture _MainTex black
@colour _PrimaryColor 1 0 0 1
@colour _SecondaryColor 1 0 0 1
@float _RedMask 0
@float _GreenMask 0

@pass Main
@include Common/BakePass
void main() {
  Output = vec4(_PrimaryColor.rgb, 1.0);
  if (_RedMask + _GreenMask == 0.0) return;
  float covered = dot(textureLod(_MainTex, Uv, 0.0).rg, vec2(_RedMask, _GreenMask));
  Output.rgb = mix(_SecondaryColor.rgb, _PrimaryColor.rgb, covered);
}
