// Fresh paint. With two colours, the primary one covers the red or the green of the mask. Where that has both,
// the roof has a colour of its own.
@texture _MainTex black
@colour _PrimaryColor 1 0 0 1
@colour _SecondaryColor 1 0 0 1
@float _RedMask 0
@float _GreenMask 0
const vec3 kBlackRoof = vec3(0.06, 0.06, 0.07), kWhiteRoof = vec3(0.92, 0.91, 0.87);

@pass Main
@include Common/BakePass
void main() {
  vec2 mask = texelFetch(_MainTex, ivec2(Uv * vec2(textureSize(_MainTex, 0))), 0).rg;
  vec2 split = vec2(_RedMask, _GreenMask);
  vec3 paint = mix(_SecondaryColor.rgb, _PrimaryColor.rgb, split == vec2(0.0) ? 1.0 : dot(mask, split));
  Output = vec4(mask.r * mask.g < 0.25 ? paint : mask.g < 0.75 ? kBlackRoof : kWhiteRoof, 1.0);
}
