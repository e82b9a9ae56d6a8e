// Draws a picture of the screen again, blurred along its edges but not across them.
@texture _MainTex black

@pass Main
@depth off
@cull off
@include Common/PlainPass
vec2 pixel, here;

vec3 Beside(vec2 pixels) { return textureLod(_MainTex, here + pixels * pixel, 0.0).rgb; }

float Brightness(vec2 pixels) { return dot(Beside(pixels), vec3(0.35, 0.45, 0.2)); }

void main() {
  pixel = 1.0 / vec2(textureSize(_MainTex, 0));
  here = gl_FragCoord.xy * pixel;
  float rising = Brightness(vec2(0.5, 0.5)) - Brightness(vec2(-0.5, -0.5));
  float falling = Brightness(vec2(0.5, -0.5)) - Brightness(vec2(-0.5, 0.5));
  vec2 along = vec2(falling - rising, rising + falling);
  float contrast = length(along);
  // The steps of a nearly level or upright edge are long, and need a longer blur.
  vec2 way = along / (contrast + 0.01);
  way *= mix(1.25, 0.5, min(abs(way.x * way.y) * 2.5, 1.0)) * smoothstep(0.02, 0.08, contrast);
  Output = vec4((Beside(way) + Beside(-way)) * 0.5, 1.0);
}
