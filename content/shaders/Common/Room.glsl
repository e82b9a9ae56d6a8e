// What the rooms of the frontend share. A room stands around the origin, and its light is a picture of it from
// above: mid grey leaves a surface as it is painted, white makes it twice as bright. All light is worked out at
// the corners, so that a room is quick to draw in software, too.
@texture _LightMap grey
@float _RoomSize 17                          // metres from wall to wall: what the pictures from above cover

// In software, one level of a picture is read in half the time of two.
#if DETAIL >= 600
#define ReadPicture(picture, uv, level) texture(picture, uv)
#else
#define ReadPicture(picture, uv, level) textureLod(picture, uv, level)
#endif

vec2 OnPlan(vec3 place) { return place.xz / _RoomSize + 0.5; }
vec3 RoomLight(vec3 place) { return textureLod(_LightMap, clamp(OnPlan(place), 0.01, 0.99), 0.0).rgb * 2.0; }
