// Draws a mesh flat, where it lies in the car's texture, with what a projector throws on it. The shader that takes
// it in says in Picture what that is.
@depth off
@cull off
passed vec2 InPicture;
@vertex
void main() {
  vec3 projected = (_ProjectorWVP * vec4(VertexPosition, 1.0)).xyz;
  InPicture = projected.xy * _LiveryFlip.xy * 0.5 + 0.5;
  gl_Position = vec4(VertexUv * 2.0 - 1.0, projected.z * 2.0 - 1.0, 1.0);   // what it doesn't reach is clipped
}
@fragment
vec4 Picture(vec2 place);

void main() {
  vec4 picture = Picture(InPicture);
  if (picture.a == 0.0) discard;
  Output = Stamped(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0), picture, InPicture);
}
