// Sprites and texts, and whatever else belongs to the screen's flat pictures.
//
// Places on the screen run from -1 at the left and the bottom to 1 at the right and the top.
@queue Transparent

// While no feature is on, the kit hands these over with the corners, and pieces go out together whatever they are. Tints
// multiply; _Fade darkens the picture, _Greyness and _Saturation take its colours away, _Overbright lights it up.
@texture _MainTex white
@colour _Tint 1 1 1 1
@colour _Color 1 1 1 1
@float _Opacity 1
@float _Alpha 1
@float _Fade 1
@float _Greyness 0
@float _Saturation 1
@float _Overbright 0

// CLIP hides what lies above or below a height. _ClipPos hides what is above; with CLIP_BELOW, too, what is below.
@feature CLIP_BELOW
@feature CLIP
@float _ClipPos 10
@float _ClipPosAbove 10
@float _ClipPosBelow -10

// SPLIT shows the picture left of a place on the screen, and another one right of it.
@feature SPLIT
@texture _OtherTex white
@float _FadePos 2
@float _MainAlpha 1
@float _OtherAlpha 1

// MASK shows only what a second picture leaves.
@feature MASK
@texture _Mask white

// CROSSFADE goes over into a second picture as _Fade goes from 0 to 1.
@feature CROSSFADE
@texture _MultiTex white

// CHANNELS paints the picture's red, green and blue parts in colours of their own.
@feature CHANNELS
@colour _TintRed 1 1 1 1
@colour _TintGreen 1 1 1 1
@colour _TintBlue 1 1 1 1
@colour _RedTint 1 1 1 1
@colour _GreenTint 1 1 1 1
@colour _BlueTint 1 1 1 1

// RADIAL goes over from one tint to another, from a place on the screen outwards.
@feature RADIAL
@float _CentreX 0
@float _CentreY 0
@float _RadiusX 1
@float _RadiusY 1
@colour _Foreground 1 1 1 1
@colour _Background 0.45 0.45 0.5 1

// PROGRESS shows only this share of the piece, from the left.
@feature PROGRESS
@float _Progress 1

// DIAL hides the half of the piece that lies behind a line through its middle.
@feature DIAL
@float _ClipAxisX -1
@float _ClipAxisY 0

// GRADIENT tints from the bottom to the top; letters from the base line to the top of the capitals.
@feature GRADIENT
@colour _TintLow 1 1 1 1
@colour _TintMid 1 1 1 1
@colour _TintHigh 1 1 1 1

// TILE repeats the picture so many times, and CORNERS rounds the corners by this much of the screen.
@feature TILE
@float _TileX 1
@float _TileY 1
@feature CORNERS
@float _ClipX 0
@float _ClipY 0

passed vec2 Uv;
passed vec2 Across;  // the piece
passed vec4 Tint;
passed vec2 Shade;
#if CLIP || SPLIT || RADIAL
passed vec3 OnScreen;
#endif

@pass Piece
@blend alpha
@cull off

@vertex
void main() {
  Uv = VertexUv;
  Across = VertexUv2;
  Tint = VertexColour * ObjectTint * _Tint * _Color * vec4(1.0, 1.0, 1.0, _Opacity * _Alpha);
#if !CROSSFADE
  Tint.rgb *= _Fade;
#endif
  Shade = max(VertexData.xy, vec2(max(_Greyness, 1.0 - _Saturation), _Overbright));
  gl_Position = ToScreen(ToWorld(VertexPosition));
#if CLIP || SPLIT || RADIAL
  OnScreen = gl_Position.xyw;
#endif
}

@fragment
// 1 on one side of a line, 0 on the other, and smooth over the pixel between them.
float Inside(float distance) { return clamp(distance / max(fwidth(distance), 1e-6) + 0.5, 0.0, 1.0); }

vec4 Greyed(vec4 colour) {
  return vec4(mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.59, 0.11))), Shade.x), colour.a);
}

void main() {
#if CLIP || SPLIT || RADIAL
  vec2 place = OnScreen.xy / OnScreen.z;
#endif
#if TILE
  vec4 colour = texture(_MainTex, Uv * vec2(_TileX, _TileY));
#else
  vec4 colour = texture(_MainTex, Uv);
#endif
#if CROSSFADE
  colour = mix(colour, texture(_MultiTex, Uv), clamp(_Fade, 0.0, 1.0));
#endif
#if SPLIT
  vec4 other = texture(_OtherTex, Uv);
  colour.a *= _MainAlpha;
  other.a *= _OtherAlpha;
  colour = mix(colour, other, smoothstep(-0.16, 0.16, place.x - _FadePos));
#endif
#if CHANNELS
  vec4 painted = colour.r * _TintRed * _RedTint + colour.g * _TintGreen * _GreenTint + colour.b * _TintBlue * _BlueTint;
  colour = vec4(painted.rgb, colour.a);
#endif
  colour = Greyed(colour);
  colour *= Tint;
  colour.rgb = mix(colour.rgb, vec3(1.0), Shade.y);
#if GRADIENT
  float height = clamp(Across.y, 0.0, 1.0) * 2.0;
  colour *= Greyed(height < 1.0 ? mix(_TintLow, _TintMid, height) : mix(_TintMid, _TintHigh, height - 1.0));
#endif
#if RADIAL
  float distance = length((place - vec2(_CentreX, _CentreY)) / max(vec2(_RadiusX, _RadiusY), 1e-4));
  colour *= mix(_Foreground, _Background, smoothstep(0.0, 1.0, distance));
#endif
#if MASK
  vec4 mask = texture(_Mask, Place(Across, _Mask_Place));
  colour.a *= mask.r * mask.a;
#endif
#if PROGRESS
  colour.a *= Inside(_Progress - Across.x);
#endif
#if DIAL
  colour.a *= Inside(dot(Across - 0.5, vec2(_ClipAxisX, _ClipAxisY)));
#endif
#if CORNERS
  // How far the nearest edges are, in units of the rounding.
  vec2 edge = min(Across, 1.0 - Across) / max(fwidth(Across), 1e-6) * TargetSize.zw * 2.0;
  vec2 bend = max(1.0 - edge / max(vec2(_ClipX, _ClipY), 1e-6), 0.0);
  colour.a *= Inside(1.0 - length(bend));
#endif
#if CLIP
  colour.a *= Inside(_ClipPosAbove - place.y) * Inside(place.y - _ClipPosBelow);
#if CLIP_BELOW
  colour.a *= Inside(place.y - _ClipPos);
#else
  colour.a *= Inside(_ClipPos - place.y);
#endif
#endif
  Output = colour;
}
