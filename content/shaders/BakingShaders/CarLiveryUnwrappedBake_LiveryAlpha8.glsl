// A livery that is only a shape, all in the tint.
@include Common/Livery

@pass Main
@include Common/LiveryUnwrapped
vec4 Picture(vec2 place) { return vec4(1.0, 1.0, 1.0, textureLod(_LiveryTex, place, 0.0).a); }
