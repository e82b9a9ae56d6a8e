// Lays a picture straight into a part of the car's texture. The shader that takes it in says in Picture what that is.
@include Common/BakePass
vec4 Picture(vec2 place);

void main() {
  vec2 place = (Uv * 2.0 - 1.0 - _LiveryTransform.zw) / _LiveryTransform.xy * 0.5 + 0.5;
  Output = Stamped(texelFetch(_SourceTex, ivec2(gl_FragCoord.xy), 0), Picture(place), place);
}
