// A soft spot of light in its corners' colour: sparks, specks of dust, the spots of a lens.
@queue Transparent+15
passed vec2 Spot;
passed vec4 Tint;

@pass Main
@blend add
@cull off
@vertex
void main() {
  Spot = VertexUv * 2.0 - 1.0;
  Tint = VertexColour;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}
@fragment
void main() { Output = vec4(Tint.rgb, Tint.a * smoothstep(1.0, 0.0, dot(Spot, Spot))); }
