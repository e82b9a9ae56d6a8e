// What is far, or too fine for triangles: palms, cranes and the bridge. Their pictures hold their light.
@queue Transparent-20
@texture _MainTex white

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() { Output = texture(_MainTex, Uv); }
