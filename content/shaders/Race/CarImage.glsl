// What stands for a car in the wet road where drawing it twice would cost too much. White corners take its paint.
@colour _Color 0.5 0.5 0.5 1
passed vec3 Seen;

@pass Main
@vertex
void main() {
  Seen = mix(_Color.rgb * VertexColour.rgb * (0.25 + 0.7 * VertexPosition.y), VertexColour.rgb, VertexColour.a);
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
void main() { Output = vec4(Seen, 1.0); }
