// Lays a livery's picture over the paint. What is grey or white in it takes the tint; colours stay as they are.
@texture _LiveryTex white
@colour _LiveryTint 1 1 1 1
@float _SpecMul 0.2            // its gloss
@float _StencilMaskScale 1
@float _StencilMaskStrength 1
@texture _MainTex white            // projected: the paint so far, and where the picture falls
@vector _LiveryFlip 1 1 0 0
@matrix _ProjectorWVP
@texture _SourceTex white          // unwrapped: the same
@vector _LiveryTransform 1 1 0 0   // half its size, and its middle; the texture reaches from -1 to 1

@feature STENCIL
@texture _StencilMask white    // dark where the paint didn't get through

vec4 Stamped(vec4 paint, vec4 picture, vec2 place) {
  vec2 inside = step(abs(place - 0.5), vec2(0.5));
  float through = 1.0;
#if STENCIL
  through = mix(1.0, textureLod(_StencilMask, place * _StencilMaskScale, 0.0).r, _StencilMaskStrength);
#endif
  float colourful = max(picture.r, max(picture.g, picture.b)) - min(picture.r, min(picture.g, picture.b));
  vec3 colour = picture.rgb * mix(_LiveryTint.rgb * 0.92 + 0.05, vec3(1.0), smoothstep(0.02, 0.1, colourful));
  return mix(paint, vec4(colour, _SpecMul), picture.a * _LiveryTint.a * through * inside.x * inside.y);
}
