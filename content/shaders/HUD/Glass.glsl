// The glass over the rev counter. Its picture says where it mirrors; what it mirrors slides along with the car.
@queue Transparent

@texture _MainTex white
@texture _EnvMap white
@vector _EnvMapScaleOffset 1 1 0 0

passed vec2 Uv;
passed vec2 Mirrored;

@pass Main
@blend alpha
@cull off

@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = VertexUv;
  Mirrored = gl_Position.xy * 0.5 * _EnvMapScaleOffset.xy + _EnvMapScaleOffset.zw;
}

@fragment
void main() {
  Output = texture(_MainTex, Uv);
  Output.a *= texture(_EnvMap, vec2(Mirrored.x - 0.5 * Mirrored.y, 0.5)).r;
}
