// The sign in the windscreen.
@texture _MainTex white
@include Common/Car

@pass Main
@cull off
@vertex
@include Common/CarVertex
@fragment
void main() { Output = Finished(ToLinear(texture(_MainTex, Uv).rgb) * (CarLight(normalize(Normal)) + 0.25)); }
