// Darkens what is behind it: shadows, stains, vignettes. White, or clear, changes nothing.
@queue Transparent
@include Common/Flat

@pass Main
@blend multiply
@cull off
@offset -1
@include Common/FlatPass
void main() {
  vec4 colour = FlatColour();
  Output = vec4(mix(vec3(1.0), colour.rgb, colour.a), 1.0);
}
