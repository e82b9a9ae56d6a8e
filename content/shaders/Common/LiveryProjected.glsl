// Draws a mesh flat, where it lies in the car's texture, with what a projector throws on it. The shader that takes
// it in says in Picture what that is.
@depth off
@cull off
passed vec3 Projected;
@vertex
void main() {
  gl_Position = vec4(VertexUv * 2.0 - 1.0, 0.0, 1.0);
  Projected = (_ProjectorWVP * vec4(VertexPosition, 1.0)).xyz;
}
@fragment
vec4 Picture(vec2 place);

void main() {
  if (Projected.z < 0.0 || Projected.z > 1.0) discard;
  vec2 place = Projected.xy * _LiveryFlip.xy * 0.5 + 0.5;
  Output = Stamped(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0), Picture(place), place);
}
