// A livery in colour.
@include Common/Livery

@pass Main
@include Common/LiveryUnwrapped
vec4 Picture(vec2 place) { return textureLod(_LiveryTex, place, 0.0); }
