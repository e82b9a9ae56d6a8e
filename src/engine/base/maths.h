// Vectors, turns and the small number rules that everything shares. x right, y up, z away from the viewer.
#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;  // (w, x, y, z)
using Matrix4 = glm::mat4;

constexpr float kPi = 3.1415927f;
constexpr float kDegrees = kPi / 180.0f;  // radians in a degree

inline float Clamp(float value, float low, float high) {
  return value < low ? low : value > high ? high : value;
}
inline int Clamp(int value, int low, int high) {
  return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) {
  return Clamp(value, 0.0f, 1.0f);
}

// Between a and b, which the clamped form never leaves.
template <class T>
T Lerp(const T& a, const T& b, float t) {
  return a + (b - a) * Clamp01(t);
}
template <class T>
T LerpUnclamped(const T& a, const T& b, float t) {
  return a + (b - a) * t;
}
// Where value lies between a and b, from 0 to 1; 0 when both are the same.
float InverseLerp(float a, float b, float value);
float MoveTowards(float from, float to, float step);
// The remainder that is never negative: Repeat(-1, 360) is 359.
float Repeat(float value, float length);
float LerpAngle(float fromDegrees, float toDegrees, float t);

// Whole numbers: to the nearest with halves to even, or towards zero. Values beyond an int stop at its ends.
int RoundToInt(float value);
int RoundToInt(double value);
int TruncateToInt(float value);
int TruncateToInt(double value);
float Round(float value);
// Halves to even, at a number of decimals: what positions and shown prices are rounded with.
float RoundTo(float value, int decimals);
double RoundTo(double value, int decimals);

// Degrees: yaw (y) first, then pitch (x, positive looks down), then roll (z).
Quaternion FromEuler(Vector3 degrees);
Vector3 ToEuler(const Quaternion& rotation);
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
Quaternion FromToRotation(Vector3 from, Vector3 to);
Matrix4 MatrixOf(Vector3 position, const Quaternion& rotation, Vector3 scale);

struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;  // X and Y are the lower left corner

  bool Contains(Vector2 point) const {
    return point.x >= X && point.x < X + Width && point.y >= Y && point.y < Y + Height;
  }
  Vector2 Centre() const { return {X + Width / 2, Y + Height / 2}; }
  bool operator==(const Rect&) const = default;
};

struct Bounds {
  Vector3 Min{0}, Max{0};

  Vector3 Centre() const { return (Min + Max) * 0.5f; }
  Vector3 Size() const { return Max - Min; }
  void Include(Vector3 point);
  void Include(const Bounds& other);
  bool operator==(const Bounds&) const = default;
};

struct Ray {
  Vector3 Origin{0}, Direction{0, 0, 1};
};
