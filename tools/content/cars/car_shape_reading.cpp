/*
 * Builds a car's shape in layers that overwrite only the numbers they state: the defaults, the car
 * it starts from, a style, the sizes of its record, and last its Body. Names of faces and paints
 * are checked as soon as a layer is read, and mistakes gather in the item. Only if there are none
 * are the proportions judged and the faces turned into openings. That order matters, since faces
 * are looked up without another check.
 */
#include "content/cars/car_shape_reading.h"

#include "cars/physics/chassis_data.h"
#include "cars/physics/tire_data.h"
#include "engine/base/text.h"

namespace {

constexpr const char *kStyles = "car_styles.json", *kFaces = "car_faces.json", *kPaints = "car_paints.json";
// Cars are shown as their designers sketched them.
constexpr float kLower = 0.965f, kLargerWheels = 1.045f;

// A style is drawn for one height. For another, the body grows half as much as the whole car.
void Fit(CarShape& shape, float height) {
  // Taken before Height is overwritten. A style 1.3 high that is fitted to 1.56 grows by 1.2, so
  // its edges grow by 1.1: a belt at 0.88 goes to 0.968.
  const float higher = (1 + height / shape.Height) / 2;
  shape.Height = height;
  for (float* value : {&shape.NoseHeight, &shape.FenderHeight, &shape.BeltHeight, &shape.HaunchHeight,
                       &shape.TailHeight, &shape.HoodHeight, &shape.DeckHeight})
    *value *= higher;
}

// The sizes that the car's record has, with what holds where it leaves them out.
struct RecordSizes {
  ChassisData BaseChassisData;
  TireData BaseTyreData;
  RECORD(BaseChassisData, BaseTyreData)
};

void ReadSizes(const JsonDict& car, CarShape& shape, const JsonProblems& report) {
  RecordSizes sizes;
  // Divided by the factors that are applied again below: a size missing from the record comes back
  // as it was, and Fit then multiplies by 1.
  sizes.BaseChassisData.Height = shape.Height / kLower;
  sizes.BaseChassisData.Width = shape.Width;
  sizes.BaseTyreData.WheelRadius = shape.WheelRadius / kLargerWheels;
  // The record also holds fields such as From and Body, so unknown ones are no mistake here.
  ReadRecord(car, sizes, [&](const JsonProblem& problem) {
    if (!problem.UnknownField) report(problem);
  });
  Fit(shape, sizes.BaseChassisData.Height * kLower);
  shape.Width = sizes.BaseChassisData.Width;
  shape.WheelRadius = sizes.BaseTyreData.WheelRadius * kLargerWheels;
}

// Faces and paints stand in files of their own.
void CheckNames(Item& item, const JsonDict& body, const std::string& file) {
  const auto expect = [&](const JsonValue& name, const std::string& sort, const JsonDict* known) {
    // A value that is no string, such as the list of Paints, passes here, and so does an empty
    // name. Without a dictionary to look in, any other name is a mistake.
    const std::string* text = name.As<std::string>();
    if (text && !text->empty() && !(known && known->ContainsKey(*text)))
      item.Mistake({file, name.Line(), "there is no " + sort + " \"" + *text + "\""});
  };
  for (const char* side : {"Front", "Rear", "Flank", "Bonnet"})
    if (const JsonValue* name = body.Find(side)) {
      const JsonValue faces = item.Json(kFaces);
      expect(*name, side, ObjectOf(faces).GetJsonDict(side).get());
    }
  for (const char* field : {"Paint", "Paints"})
    if (const JsonValue* names = body.Find(field)) {
      const JsonValue paints = item.Json(kPaints);
      expect(*names, "paint", &ObjectOf(paints));
      if (const JsonListPtr* list = names->As<JsonListPtr>())
        for (const JsonValue& name : (*list)->Values()) expect(name, "paint", &ObjectOf(paints));
    }
}

void Read(Item& item, const std::string& path, CarShape& shape) {
  const JsonValue json = item.Json(path);
  const JsonDict& car = ObjectOf(json);
  const JsonDictPtr body = car.GetJsonDict("Body");
  const std::string from = car.GetString("From"), style = body ? body->GetString("Style") : "";
  if (!body && from.empty())
    throw Mistake{path, 0, "it has no Body: copy that of another car, and change it"};
  const auto read = [&](const JsonDict& fields, const std::string& file) {
    ReadRecord(fields, shape, [report = item.Problems(file)](const JsonProblem& problem) {
      if (problem.Field != "Style") report(problem);
    });
    CheckNames(item, fields, file);
  };
  // That one doesn't start from yet another: the car's record tells of it.
  if (!from.empty() && path == item.Path() && from != item.Name())
    Read(item, "cars/" + from + ".json", shape);
  // A car that starts from another keeps that one's numbers unless it names a style itself; one
  // with neither gets Coupe.
  if (!style.empty() || from.empty()) {
    const JsonValue styles = item.Json(kStyles);
    const JsonDictPtr found = ObjectOf(styles).GetJsonDict(style.empty() ? "Coupe" : style);
    if (!found && style.empty())
      throw Mistake{kStyles, 0, "lacks the style \"Coupe\" of cars that name none"};
    if (!found) throw Mistake{path, body->Find("Style")->Line(), "there is no style \"" + style + "\""};
    read(*found, kStyles);
  }
  // This stands between style and Body: the style's heights are scaled to the car, while heights
  // written in its Body stay as they are.
  ReadSizes(car, shape, item.Problems(path));
  if (body) read(*body, path);
}

// Each measure may be right by itself, and all of them no car.
void CheckFit(Item& item, const CarShape& s) {
  // Each row has the field to blame, the metres left and the range they may take. With the
  // defaults, 4.5 - 0.85 - 2.65 leaves 1 m behind the rear axle, within 0.35 to 1.8.
  const struct {
    const char* Field;
    float Room, Least, Most;
    const char* For;
  } rooms[] = {
      {"Length", s.Length - s.FrontOverhang - s.Wheelbase, 0.35f, 1.8f, "behind the rear axle"},
      {"FrontOverhang", s.FrontOverhang - s.WheelRadius, 0.1f, 1, "before the front wheels"},
      {"ScreenTop", s.ScreenTop - s.ScreenBase, 0.15f, 1.5f, "for the windscreen"},
      {"RoofEnd", s.RoofEnd - s.ScreenTop, 0.3f, 2.4f, "for the roof"},
      {"GlassEnd", s.GlassEnd - s.RoofEnd, 0.1f, 2, "for the rear window"},
      {"GlassEnd", s.Length - s.FrontOverhang - s.GlassEnd, 0, 2.5f, "behind the rear window"},
      {"BeltHeight", s.Height - s.BeltHeight, 0.12f, 1, "for the windows"},
      {"DeckHeight", s.Height - s.DeckHeight, 0.08f, 1, "above the deck"},
      {"NoseHeight", s.NoseHeight - s.RideHeight, 0.2f, 1.2f, "for the nose"},
  };
  const JsonValue json = item.Json();
  const JsonValue* body = ObjectOf(json).Find("Body");
  for (const auto& room : rooms) {
    if (room.Room >= room.Least && room.Room <= room.Most) continue;
    // A number that came from a style or another car isn't in this Body, so the line of the Body,
    // or else of the file, is given.
    const JsonValue* place = body ? ObjectOf(*body).Find(room.Field) : nullptr;
    if (!place) place = body ? body : &json;
    item.Mistake(place->Line(), Format("{0}: it leaves {1:0.00} m {2}, where {3} to {4} would fit",
                                       room.Field, room.Room, room.For, room.Least, room.Most));
  }
}

std::vector<CarOpening> ReadFace(Item& item, const char* side, const std::string& name) {
  std::vector<CarOpening> openings;
  if (name.empty()) return openings;
  const JsonValue faces = item.Json(kFaces);
  // Both look-ups are dereferenced at once: CheckNames has reported a missing name before, and
  // ReadCarShape stops on that.
  const JsonValue& face = *ObjectOf(faces).GetJsonDict(side)->Find(name);
  ReadAs(face, openings, item.Problems(kFaces));
  item.StopIfFaulty();
  for (const CarOpening& opening : openings)
    if (opening.At.size() < (opening.Look == CarFilling::Round ? 1u : 2u))
      throw Mistake{kFaces, face.Line(), "an opening of " + name + " has too few corners"};
  return openings;
}

}  // namespace

CarShape ReadCarShape(Item& item) {
  CarShape shape;
  Read(item, item.Path(), shape);
  item.StopIfFaulty();
  CheckFit(item, shape);
  shape.FrontOpenings = ReadFace(item, "Front", shape.Front);
  shape.RearOpenings = ReadFace(item, "Rear", shape.Rear);
  shape.FlankOpenings = ReadFace(item, "Flank", shape.Flank);
  shape.BonnetOpenings = ReadFace(item, "Bonnet", shape.Bonnet);
  // ReadFace returns early for an empty name, so this catches what CheckFit found on a car without
  // faces.
  item.StopIfFaulty();
  return shape;
}
