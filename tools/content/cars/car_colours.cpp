/*
 * Turns named paints into the colour sets of one car. The registered kind reads the whole table
 * and notes its problems, while ReadPaints looks up a shape's names, converts them with ToSet and
 * writes them as a list.
 */
#include "content/cars/car_colours.h"

#include <algorithm>
#include <map>

#include "visuals/car/car_visuals_data.h"

namespace {

constexpr const char* kPaints = "car_paints.json";
constexpr int kFewestPlainPaints = 6;

struct Paint {
  Vector3 Colour{0}, Flip{-1};
  float Flakes = 0;
  RECORD(Colour, Flip, Flakes)
};
LIMITS(Paint, {"Colour Flip Flakes", 0, 1})

CarColorSet ToSet(const Paint& paint) {
  // Flip starts at -1, outside its limits of 0 to 1, so a red of 0 or more shows that one was
  // given.
  const bool flips = paint.Flip.x >= 0;
  return {.BaseColor = Colour(Vector4(paint.Colour, 1)),
          .BaseSpecColor = {paint.Flakes, paint.Flakes, paint.Flakes},
          .RimLightColor = Colour(flips ? Vector4(paint.Flip, 0) : Vector4(paint.Colour * 0.4f + 0.6f, 1)),
          .FlipPaint = flips};
}

class CarPaints : public Kind {
 public:
  std::string Name() const override { return "car paints"; }
  Strings Sources() const override { return {kPaints}; }
  void Make(Item& item) override {
    std::map<std::string, Paint> paints;
    ReadAs(item.Json(), paints, item.Problems());
  }
};
const AddKind<CarPaints> kCarPaints;

}  // namespace

JsonList ReadPaints(Item& item, const CarShape& shape) {
  const JsonValue known = item.Json(kPaints);
  Strings names = shape.Paints;
  if (!shape.Paint.empty()) {
    // Erased first, or a paint that is also listed would come twice.
    std::erase(names, shape.Paint);
    names.insert(names.begin(), shape.Paint);
  }
  std::vector<CarColorSet> sets;
  for (const std::string& name : names) {
    Paint paint;
    ReadAs(*ObjectOf(known).Find(name), paint);
    sets.push_back(ToSet(paint));
  }
  const auto flips =
      std::ranges::stable_partition(sets, [](const CarColorSet& set) { return !set.FlipPaint; });
  // Counts the sets before the first that flips: eight with three flipping give 5, which is
  // refused.
  if (flips.begin() - sets.begin() < kFewestPlainPaints)
    throw Mistake{item.Path(), 0, "a car needs six paints that don't flip"};
  JsonList list;
  for (const CarColorSet& set : sets) list.Add(WriteRecord(set));
  return list;
}
