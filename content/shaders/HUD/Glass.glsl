// The glass over the rev counter. Its picture says where it mirrors; what it mirrors slides along with the car.
@queue Transparent

@texture _MainTex white
@texture _EnvMap white
@vector _EnvMapScaleOffset 1 1 0 0

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  vec2 mirrored = OnScreen * 0.5 * _EnvMapScaleOffset.xy + _EnvMapScaleOffset.zw;
  Output = texture(_MainTex, Uv);
  Output.a *= texture(_EnvMap, vec2(mirrored.x - 0.5 * mirrored.y, 0.5)).r;
}
