/*
 * Number helpers and conversions between angles, quaternions and matrices. Angles come in and go
 * out as degrees, and radians exist only inside the functions. FromEuler and ToEuler share one
 * turning order, so a change to either needs the same change in the other.
 */
#include "engine/base/maths.h"

#include <limits>

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/quaternion.hpp>

float InverseLerp(float a, float b, float value) {
  // Equal ends would divide by zero. Ends in falling order work too: from 10 to 0, the value 5
  // gives 0.5.
  return a == b ? 0.0f : Clamp01((value - a) / (b - a));
}

float MoveTowards(float from, float to, float step) {
  if (std::fabs(to - from) <= step) return to;
  return from + (to > from ? step : -step);
}

float Repeat(float value, float length) {
  // For -1 and 360 the floor is -1, which gives 359. Rounding can push the result of a tiny
  // negative value up to length itself, so that end is possible.
  return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

float LerpAngle(float fromDegrees, float toDegrees, float t) {
  // Takes the shorter way round: from 10 to 350 the way is 340, which becomes -20. The result
  // isn't wrapped, so 350 to 10 ends at 370.
  float way = Repeat(toDegrees - fromDegrees, 360.0f);
  if (way > 180.0f) way -= 360.0f;
  return fromDegrees + way * Clamp01(t);
}

namespace {

template <class T>
int ToInt(T whole) {
  if (std::isnan(whole)) return 0;
  // Casting a value that an int can't hold is undefined, so the ends are caught first. As a float
  // this limit rounds up to 2147483648, and >= still catches it.
  if (whole >= static_cast<T>(2147483647.0)) return std::numeric_limits<int>::max();
  if (whole <= static_cast<T>(-2147483648.0)) return std::numeric_limits<int>::min();
  return static_cast<int>(whole);
}

}  // namespace

// The processor's own rounding is to the nearest with halves to even, and nothing here changes it.
int RoundToInt(float value) {
  return ToInt(std::nearbyint(value));
}
int RoundToInt(double value) {
  return ToInt(std::nearbyint(value));
}
int TruncateToInt(float value) {
  return ToInt(std::trunc(value));
}
int TruncateToInt(double value) {
  return ToInt(std::trunc(value));
}
float Round(float value) {
  return std::nearbyint(value);
}

double RoundTo(double value, int decimals) {
  const double scale = std::pow(10.0, decimals);
  return std::nearbyint(value * scale) / scale;
}

// Scaled as a double, so that a half that a float can hold is seen as a half.
float RoundTo(float value, int decimals) {
  return static_cast<float>(RoundTo(static_cast<double>(value), decimals));
}

Quaternion FromEuler(Vector3 degrees) {
  const Vector3 half = degrees * (kDegrees * 0.5f);
  const Quaternion yaw(std::cos(half.y), 0, std::sin(half.y), 0);
  const Quaternion pitch(std::cos(half.x), std::sin(half.x), 0, 0);
  const Quaternion roll(std::cos(half.z), 0, 0, std::sin(half.z));
  // The rightmost turn acts first on a vector: roll, then pitch, then yaw about the upright axis.
  return yaw * pitch * roll;
}

Vector3 ToEuler(const Quaternion& rotation) {
  const glm::mat3 m = glm::mat3_cast(glm::normalize(rotation));
  // Matrices are indexed by column, then row: m[2] is where the z axis ends up, and a positive
  // pitch tips it down.
  const float sinPitch = -m[2][1];
  Vector3 angles;
  if (std::fabs(sinPitch) > 0.99999f) {  // looking straight up or down: yaw and roll are one turn
    angles = {std::copysign(kPi / 2, sinPitch), std::atan2(-m[0][2], m[0][0]), 0};
  } else {
    angles = {std::asin(sinPitch), std::atan2(m[2][0], m[2][2]), std::atan2(m[0][1], m[1][1])};
  }
  angles /= kDegrees;
  // A pitch of -10 comes back as 350.
  return {Repeat(angles.x, 360.0f), Repeat(angles.y, 360.0f), Repeat(angles.z, 360.0f)};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
  if (glm::length(forward) < 1e-6f) return {1, 0, 0, 0};
  const Vector3 z = glm::normalize(forward);
  Vector3 x = glm::cross(up, z);
  // With up along forward the cross product vanishes, so another up is chosen. For a vertical
  // forward it is picked so that x still points right.
  if (glm::length(x) < 1e-6f)
    x = glm::cross(std::fabs(z.y) > 0.9f ? Vector3(0, 0, -z.y) : Vector3(0, 1, 0), z);
  x = glm::normalize(x);
  return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quaternion FromToRotation(Vector3 from, Vector3 to) {
  // Lengths don't matter, but neither vector may be zero.
  return glm::rotation(glm::normalize(from), glm::normalize(to));
}

Matrix4 MatrixOf(Vector3 position, const Quaternion& rotation, Vector3 scale) {
  Matrix4 matrix = glm::mat4_cast(rotation);
  // Scaling the columns makes scale act before rotation, along the object's own axes.
  matrix[0] *= scale.x;
  matrix[1] *= scale.y;
  matrix[2] *= scale.z;
  matrix[3] = Vector4(position, 1);
  return matrix;
}

void Bounds::Include(Vector3 point) {
  Min = glm::min(Min, point);
  Max = glm::max(Max, point);
}

void Bounds::Include(const Bounds& other) {
  Min = glm::min(Min, other.Min);
  Max = glm::max(Max, other.Max);
}
