// What a strip tells all its shaders. z runs along it.
@vector _StripEnds 2.55 404.875 0 0   // z of the start line and of the finish line
@vector _RoadFlow 1 0 0 0             // see RoadBlur

// How much the picture on a board beside the strip is drawn out, from 0 to 1.
float DrawnOut(vec3 normal) { return smoothstep(0.1, 0.75, _RoadFlow.z * abs(normal.x)); }

// The same for what faces the strip.
float DrawnOut() { return DrawnOut(vec3(1.0, 0.0, 0.0)); }

// How dark the shadows of people, poles and poplars are, from 0 to 1. They fade as the camera gathers speed: they would
// only flash past.
float FadingShadow() { return 1.0 - smoothstep(0.12, 0.2, _RoadFlow.z); }

// How much of the sun the ground gets, by a corner's alpha: 1 in the sun, 0 in a shadow, and a half in one that fades.
float SunOnGround(float alpha) { return abs(alpha - 0.5) < 0.1 ? 1.0 - FadingShadow() : alpha; }

// A cut-out picture as whoever speeds past sees it: drawn out sideways, so that its gaps close.
vec4 Passing(vec4 picture, vec4 drawnOut) {
  float speed = DrawnOut();
  vec2 shares = vec2(picture.a * (1.0 - speed), drawnOut.a * speed);
  float alpha = shares.x + shares.y;
  return vec4((picture.rgb * shares.x + drawnOut.rgb * shares.y) / max(alpha, 0.01), alpha);
}
