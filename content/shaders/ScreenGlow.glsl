// The steps by which bright parts of a picture come to glow: keep only those, blur them both ways, add them.
@texture _MainTex white
@float _Threshold 0.7
@float _Strength 0.5

vec4 Blurred(vec2 uv, vec2 way) {
  vec2 step_ = way / vec2(textureSize(_MainTex, 0));
  vec4 sum = texture(_MainTex, uv) * 0.204;
  sum += (texture(_MainTex, uv + step_ * 1.41) + texture(_MainTex, uv - step_ * 1.41)) * 0.304;
  return sum + (texture(_MainTex, uv + step_ * 3.29) + texture(_MainTex, uv - step_ * 3.29)) * 0.094;
}

@pass Bright
@depth off
@include Common/PlainPass
void main() {
  vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
  vec3 sum = vec3(0.0);
  for (int i = 0; i < 4; ++i) {
    vec3 seen = texture(_MainTex, Uv + pixel * (vec2(i & 1, i >> 1) * 2.0 - 1.0)).rgb;
    float bright = max(seen.r, max(seen.g, seen.b));
    sum += seen * clamp((bright - _Threshold) / (1.0 - _Threshold), 0.0, 1.0);
  }
  Output = vec4(sum * 0.25, 1.0);
}

@pass Across
@depth off
@include Common/PlainPass
void main() { Output = Blurred(Uv, vec2(1.0, 0.0)); }

@pass Up
@depth off
@include Common/PlainPass
void main() { Output = Blurred(Uv, vec2(0.0, 1.0)); }

@pass Join
@depth off
@blend alpha
@include Common/PlainPass
void main() { Output = vec4(texture(_MainTex, Uv).rgb, 0.5); }

@pass Add
@depth off
@blend screen
@include Common/PlainPass
void main() { Output = vec4(texture(_MainTex, Uv).rgb * (_Strength * 2.0), 1.0); }
