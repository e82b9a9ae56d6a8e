/*
 * Joins the districts of a city plan into one and measures how far a place is from a region.
 * Joining copies the records, shifts them by the middle of their district and prepares their
 * regions: corners are cut first, then a box is laid around the result. Distance relies on that
 * box, so a region must be prepared before it is measured, and once, since a second pass would
 * shift it again.
 */
#include "content/places/city_plan.h"

namespace {

// A side gives way to points at a quarter and three quarters of it, so a line doubles: 0, 4, 8
// becomes 0, 1, 3, 5, 7, 8 when open.
std::vector<Vector2> CutCorners(const std::vector<Vector2>& line, bool isClosed) {
  std::vector<Vector2> cut;
  if (!isClosed) cut.push_back(line.front());
  for (size_t i = 0; i + (isClosed ? 0 : 1) < line.size(); ++i)
    for (const float share : {0.25f, 0.75f}) cut.push_back(Lerp(line[i], line[(i + 1) % line.size()], share));
  if (!isClosed) cut.push_back(line.back());
  return cut;
}

}  // namespace

void CityRegion::Prepare(Vector2 origin) {
  if (Line.empty()) throw std::runtime_error("a region needs a line");
  for (Vector2& point : Line) point += origin;
  for (int i = 0; i < Round; ++i) Line = CutCorners(Line, Width == 0);
  Low = High = Line.front();
  for (const Vector2 point : Line) Low = glm::min(Low, point - Width), High = glm::max(High, point + Width);
}

float CityRegion::Distance(Vector2 place) const {
  constexpr float kFar = 0.5f;
  if (glm::length(place - glm::clamp(place, Low, High)) > kFar) return kFar;
  Vector2 from = Width == 0 ? Line.back() : Line.front();
  float nearest = 1e9f;
  bool isInside = false;
  for (const Vector2 to : Line) {
    const Vector2 along = to - from, off = place - from;
    const Vector2 away =
        off - along * Clamp01(glm::dot(off, along) / std::max(glm::dot(along, along), 1e-9f));
    nearest = std::min(nearest, glm::dot(away, away));
    // Counts the sides that a ray to the east crosses: an odd number means inside. Level sides
    // fail the first test, so along.y isn't 0 in the division.
    if ((from.y > place.y) != (to.y > place.y) && off.x < along.x * off.y / along.y) isInside = !isInside;
    from = to;
  }
  return Width > 0 ? std::sqrt(nearest) - Width / 2 : std::sqrt(nearest) * (isInside ? -1.0f : 1.0f);
}

CityDistrict CityPlan::Joined() const {
  CityDistrict all;
  for (const CityDistrict& district : Districts) {
    for (const auto regions : {&CityDistrict::Land, &CityDistrict::Water, &CityDistrict::Grounds,
                               &CityDistrict::Roads, &CityDistrict::Runways})
      for (const CityRegion& region : district.*regions)
        (all.*regions).emplace_back(region).Prepare(district.Middle);
    for (const CityQuarter& quarter : district.Quarters) {
      all.Quarters.emplace_back(quarter).Area.Prepare(district.Middle);
      all.Quarters.back().Peak += Vector3(district.Middle, 0);
    }
    for (const CityLamps& lamps : district.Lamps)
      for (Vector3& point : all.Lamps.emplace_back(lamps).Line)
        point += Vector3(district.Middle.x, 0, district.Middle.y);
  }
  return all;
}
