/*
 * Turns a row of points into a smooth path, and that path into samples about a metre apart.
 * GetSplineData blends the four points around a globalT; BakedSpline walks along it by halving and
 * then answers from its samples alone, by t, by distance or by the nearest place. Baked makes the
 * samples at the first call and keeps them until they are reset.
 */
#include "race_scene/strip/spline.h"

COMPONENT(SplinePoint)
COMPONENT(Spline)

namespace {

float SquaredDistance(Vector3 a, Vector3 b) {
  return glm::dot(a - b, a - b);
}

// The weights of a segment's two ends, and of the slopes there.
Vector4 Hermite(float mu) {
  const float mu2 = mu * mu, mu3 = mu2 * mu;
  return {2 * mu3 - 3 * mu2 + 1, 3 * mu2 - 2 * mu3, mu3 - 2 * mu2 + mu, mu3 - mu2};
}

// Hermite's rate of change with mu, so that Blend gives the direction of the path in place of a
// position.
Vector4 HermiteTangent(float mu) {
  const float mu2 = mu * mu;
  return {6 * mu2 - 6 * mu, 6 * mu - 6 * mu2, 3 * mu2 - 4 * mu + 1, 3 * mu2 - 2 * mu};
}

// The segment runs from p[1] to p[2]; the outer two only shape the slopes, each half the way
// between its point's neighbours. At mu 0.5 the weights are 0.5, 0.5, 0.125 and -0.125.
Vector3 Blend(Vector4 weights, const std::array<Vector3, 4>& p) {
  return weights.x * p[1] + weights.y * p[2] + weights.z * (p[2] - p[0]) / 2.0f +
         weights.w * (p[3] - p[1]) / 2.0f;
}

// The sample a metre further on, found by halving.
SplineSample NextSample(const Spline& spline, const SplineSample& last) {
  float low = last.globalT, high = spline.MaxT();
  SplineSample sample;
  for (int tries = 0; tries < 20; ++tries) {
    sample = spline.GetSplineData(low + (high - low) / 2);
    const float squared = SquaredDistance(sample.pos, last.pos);
    // Measured straight across, not along the curve. A square within 0.01 of 1 means a step of
    // about 0.995 to 1.005 metres.
    if (std::abs(squared - 1) <= 0.01f) break;
    (squared < 1 ? low : high) = sample.globalT;
  }
  return sample;
}

}  // namespace

// ---- Spline

void Spline::OnCreate() {
  if (!points.empty()) return;
  for (SplinePoint* point : Owner()->GetAllBelow<SplinePoint>(true)) points.emplace_back(point);
}

SplineSample Spline::GetSplineData(float globalT) const {
  const int count = static_cast<int>(points.size());
  const float t = closed ? Repeat(globalT, MaxT()) : Clamp(globalT, 0.0f, MaxT());
  const float mu = t - std::floor(t);
  std::array<Vector3, 4> places, values;
  for (size_t i = 0; i < 4; ++i) {
    // For t 2.25 these are points 1 to 4, with mu 0.25 between 2 and 3. Below t 1 the first index
    // is -1: a closed path takes the last point for it, and an open one the first point again. The
    // count is added because the remainder of a negative number is negative.
    const int index = TruncateToInt(t) - 1 + static_cast<int>(i);
    const SplinePoint& point =
        *points.at(static_cast<size_t>(closed ? (index + count) % count : Clamp(index, 0, count - 1)));
    places[i] = point.Owner()->Position();
    values[i] = {point.innerSize, point.outerSize, point.speed};
  }
  const Vector3 slope = Blend(HermiteTangent(mu), places), value = Blend(Hermite(mu), values);
  // The globalT goes back as it was asked for, neither wrapped nor clamped. A slope of zero has no
  // direction, and normalising it would divide by zero.
  return {globalT,
          Blend(Hermite(mu), places),
          slope == Vector3(0) ? slope : glm::normalize(slope),
          value.x,
          value.y,
          value.z};
}

// The reference holds until ResetBakedSpline, so ask again rather than keep it.
const BakedSpline& Spline::Baked() {
  return mBaked ? *mBaked : mBaked.emplace(*this);
}

// ---- BakedSpline

// Halving closes in on the end and may never reach it: it is over when there is no more way to make.
BakedSpline::BakedSpline(const Spline& spline) {
  points.push_back(spline.GetSplineData(0));
  for (;;) {
    const SplineSample next = NextSample(spline, points.back());
    if (next.globalT <= points.back().globalT) return;
    length += glm::distance(next.pos, points.back().pos);
    points.push_back(next);
    if (spline.MaxT() - next.globalT < 1e-4f) return;
  }
}

SplineSample BakedSpline::GetPoint(float t) const {
  // With 11 samples, t 0.5 is place 5.5, halfway from sample 5 to 6. From place 10 on it is the
  // last sample, with no blend back to the first.
  const float place = static_cast<float>(Count()) * t;
  const int index = TruncateToInt(std::floor(place));
  return index < Count() - 1 ? GetPoint(Place{index, place - std::floor(place)}) : points.back();
}

SplineSample BakedSpline::GetPoint(Place place) const {
  const SplineSample &a = At(place.pointIndex), &b = At(place.pointIndex + 1);
  // Mixed tangents are not normalised again, so they may be shorter than 1.
  const auto mix = [&](auto field) { return Lerp(a.*field, b.*field, place.mu); };
  return {mix(&SplineSample::globalT),   mix(&SplineSample::pos),       mix(&SplineSample::tangent),
          mix(&SplineSample::innerSize), mix(&SplineSample::outerSize), mix(&SplineSample::speed)};
}

SplineSample BakedSpline::GetPointAhead(float t, float distance) const {
  // On a path of 100 metres, 10 metres ahead of t 0.95 is 1.05, which goes round to 0.05.
  return GetPoint(Repeat(t + DistanceToT(distance), 1));
}

BakedSpline::Place BakedSpline::Search(Vector3 pos, int start, int end) const {
  const std::optional<Place> near = SearchBetween(pos, start, end);
  // With start and end alike the search goes once round all samples. If even that finds nothing,
  // the answer is the first sample.
  return near ? *near : SearchBetween(pos, 0, 0).value_or(Place{});
}

std::optional<BakedSpline::Place> BakedSpline::SearchBetween(Vector3 pos, int start, int end) const {
  std::optional<Place> best;
  float least = std::numeric_limits<float>::infinity();
  int index = FixupIndex(start);
  do {
    const SplineSample &a = At(index), &b = At(index + 1);
    const float past = glm::dot(pos - a.pos, a.tangent), before = glm::dot(b.pos - pos, b.tangent);
    // How far the place is past one sample and short of the next, each along that sample's
    // tangent: 0.25 and 0.75 give mu 0.25.
    const float mu = past > 0 ? past / (past + before) : 0;
    const float squared = SquaredDistance(Lerp(a.pos, b.pos, mu), pos);
    // A place that is not ahead of a sample does not count for it, so there may be no best at all.
    if (past > 0 && squared < least) {
      least = squared;
      best = Place{index, mu};
    }
    index = FixupIndex(index + 1);
  } while (index != FixupIndex(end));
  return best;
}
