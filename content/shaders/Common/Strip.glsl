// What a strip tells all its shaders. z runs along it.
@vector _StripEnds 2.55 404.875 0 0   // z of the start line and of the finish line
@vector _RoadFlow 1 0 0 0             // see RoadBlur

// How much the picture on a board beside the strip is drawn out, from 0 to 1.
float DrawnOut(vec3 normal) { return smoothstep(0.1, 0.75, _RoadFlow.z * abs(normal.x)); }
