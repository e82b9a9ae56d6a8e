// A soft spot of light in its corners' colour: sparks, specks of dust, the spots of a lens.
@queue Transparent+15

@pass Main
@blend add
@cull off
@include Common/PlainPass
void main() { Output = vec4(Tint.rgb, Tint.a * smoothstep(1.0, 0.0, dot(Spot, Spot))); }
