// The sheet of a number plate: a little darker towards its edges, where the dust lies.
@colour _Color 1 1 1 1

@pass Main
@include Common/PlainPass
void main() {
  vec2 edge = abs(Spot);
  float shade = mix(0.9, 1.0, Uv.y) - 0.1 * pow(max(edge.x, edge.y), 6.0);
  Output = vec4(_Color.rgb * shade, 1.0);
}
