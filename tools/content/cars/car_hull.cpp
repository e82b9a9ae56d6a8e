/*
 * Samples a form along the outline of its plan and stores the points column by column. A column is
 * the form's wall, followed by a rounded edge that ends on the top. The top's grid is then filled
 * in between those ends, so the wall has to be finished first.
 */
#include "content/cars/car_hull.h"

#include "content/cars/car_maths.h"

namespace {

// Even, because the top has its corner at the column halfway round.
constexpr int kCornerColumns = 8;

// Each run leaves out its last point, where the next one starts, so that no point comes twice. The
// default counts give 12 + 8 + 64 + 8 + 13 = 105 points.
std::vector<Vector2> Outline(const HullForm& form) {
  std::vector<Vector2> outline;
  const auto add = [&](float x, float z) { outline.emplace_back(x / form.Half, z); };
  const auto turn = [](int i) { return Share(i, kCornerColumns) * kPi / 2; };
  const float front = form.FrontRadius, rear = form.RearRadius;
  for (int i = 0; i < form.Across; ++i) add((form.Half - front) * Share(i, form.Across), form.Front);
  for (int i = 0; i < kCornerColumns; ++i)
    add(form.Half - front + front * std::sin(turn(i)), form.Front - front + front * std::cos(turn(i)));
  for (int i = 0; i < form.Along; ++i)
    add(form.Half, Lerp(form.Front - front, form.Rear + rear, Share(i, form.Along)));
  for (int i = 0; i < kCornerColumns; ++i)
    add(form.Half - rear + rear * std::cos(turn(i)), form.Rear + rear - rear * std::sin(turn(i)));
  for (int i = form.Across; i >= 0; --i) add((form.Half - rear) * Share(i, form.Across), form.Rear);
  return outline;
}

// Where the rounded edge ends on the top.
Vector2 Inside(const HullForm& form, Vector2 plan) {
  // Half a unit behind the front of a form longer than 1, a quarter of FrontRound is left.
  const float reach = std::min(1.0f, form.Front - form.Rear);
  const float front = Squared(Clamp01(1 - (form.Front - plan.y) / reach));
  const float rear = Squared(Clamp01(1 - (plan.y - form.Rear) / reach));
  return {plan.x * (1 - form.SideRound / form.Half),
          plan.y - front * form.FrontRound + rear * form.RearRound};
}

HullGrid::Point OnTop(const HullForm& form, Vector2 plan) {
  const Vector2 across(0.004f, 0), along(0, 0.004f);
  // Along comes before across, or the normal would point down.
  const Vector3 normal = glm::cross(form.Top(plan + along) - form.Top(plan - along),
                                    form.Top(plan + across) - form.Top(plan - across));
  return {form.Top(plan), glm::normalize(normal)};
}

// Of the circle through three points, at the middle one.
Vector3 Tangent(Vector3 before, Vector3 at, Vector3 after) {
  const Vector3 in = at - before, out = after - at;
  const float inSquared = glm::dot(in, in), outSquared = glm::dot(out, out);
  // The bottom row has nothing below it and passes its own point as `before`, so there only `out`
  // counts.
  return glm::normalize(inSquared == 0 ? out : in * outSquared + out * inSquared);
}

void MakeNormals(HullGrid& wall) {
  const auto at = [&](int column, int row) {
    // Past the middle of the car the neighbour is mirrored, so that the normals of both halves
    // agree where they meet.
    const int mirrored = column < 0 ? 1 : column > wall.Columns ? wall.Columns - 1 : column;
    return wall.At(mirrored, std::max(row, 0)).Position * Vector3(mirrored == column ? 1 : -1, 1, 1);
  };
  // The last row is left out: it keeps the normal it got from the top, and no seam shows.
  for (int i = 0; i <= wall.Columns; ++i)
    for (int j = 0; j < wall.Rows; ++j)
      wall.At(i, j).Normal = glm::normalize(glm::cross(Tangent(at(i - 1, j), at(i, j), at(i + 1, j)),
                                                       Tangent(at(i, j - 1), at(i, j), at(i, j + 1))));
}

}  // namespace

std::vector<Vector3> HullGrid::Column(int column) const {
  std::vector<Vector3> path;
  for (int row = 0; row <= Rows; ++row) path.push_back(At(column, row).Position);
  return path;
}

std::vector<Vector3> HullGrid::Row(int row) const {
  std::vector<Vector3> path;
  for (int column = 0; column <= Columns; ++column) path.push_back(At(column, row).Position);
  return path;
}

Hull::Hull(const HullForm& form) {
  const std::vector<Vector2> outline = Outline(form);
  std::vector<Vector2> inside;
  Wall.Columns = static_cast<int>(outline.size()) - 1;
  FrontCorner = form.Across + kCornerColumns / 2;
  RearCorner = Wall.Columns - FrontCorner;
  for (const Vector2 plan : outline) {
    // Must have the same number of points for every plan, as Rows holds for all columns.
    const std::vector<Vector3> wall = form.Wall(plan);
    const Vector3 edge = form.Top(plan);
    const HullGrid::Point end = OnTop(form, inside.emplace_back(Inside(form, plan)));
    for (const Vector3& place : wall) Wall.Points.push_back({place});
    for (int i = 1; i < kRoundRows; ++i) {
      const float t = Share(i, kRoundRows);
      // A curve that leaves the wall towards `edge` and arrives at `end` from there. Halfway it is
      // a quarter wall, half edge and a quarter end.
      Wall.Points.push_back({Lerp(Lerp(wall.back(), edge, t), Lerp(edge, end.Position, t), t)});
    }
    Wall.Points.push_back(end);
    Wall.Rows = static_cast<int>(wall.size()) - 1 + kRoundRows;
  }
  MakeNormals(Wall);

  // The top is stretched between the three sides of the wall.
  const auto rim = [&](int column) { return inside[static_cast<size_t>(column)]; };
  Top.Columns = RearCorner - FrontCorner;
  Top.Rows = FrontCorner;
  for (int i = 0; i <= Top.Columns; ++i)
    for (int j = 0; j <= Top.Rows; ++j) {
      // In the outer row `across` is 1 and `bow` 0, which gives the side itself; the first and
      // last columns give front and rear. So the top's border falls on the wall's last row.
      const Vector2 side = rim(FrontCorner + i), front = rim(j), rear = rim(Wall.Columns - j);
      const float t = Share(i, Top.Columns);
      const float across = Lerp(front.x / rim(FrontCorner).x, rear.x / rim(RearCorner).x, t);
      const float bow = Lerp(front.y - rim(FrontCorner).y, rear.y - rim(RearCorner).y, t);
      Top.Points.push_back(OnTop(form, {side.x * across, side.y + bow}));
    }
}
