// A pass whose corners only go to their place and hand on what they hold. The shader that takes it in adds the
// fragments' code; what that doesn't read costs nothing.
passed vec2 Uv;
passed vec2 Uv2;
passed vec2 Spot;       // Uv from -1 to 1
passed vec4 Tint;
passed vec3 WorldPlace;
passed vec2 OnScreen;   // from -1 to 1, for a camera without perspective

@vertex
void main() {
  Uv = VertexUv;
  Uv2 = VertexUv2;
  Spot = VertexUv * 2.0 - 1.0;
  Tint = VertexColour * ObjectTint;
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
  OnScreen = gl_Position.xy;
}
@fragment
