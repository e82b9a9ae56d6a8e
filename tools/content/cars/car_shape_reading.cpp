#include "content/cars/car_shape_reading.h"

namespace {

constexpr const char *kStyles = "car_styles.json", *kFaces = "car_faces.json";
// Cars are shown as their designers sketched them.
constexpr float kLower = 0.965f, kLargerWheels = 1.045f;

// A style is drawn for one height. For another, the body grows half as much as the whole car.
void Fit(CarShape& shape, float height) {
  const float higher = (1 + height / shape.Height) / 2;
  shape.Height = height;
  for (float* value : {&shape.NoseHeight, &shape.FenderHeight, &shape.BeltHeight, &shape.HaunchHeight,
                       &shape.TailHeight, &shape.HoodHeight, &shape.DeckHeight})
    *value *= higher;
}

void Read(Item& item, const std::string& path, CarShape& shape) {
  const JsonValue json = ReadJson(item.Read(path), true);
  const JsonDict& car = ObjectOf(json);
  const JsonDictPtr body = car.GetJsonDict("Body");
  const std::string from = car.GetString("From"), style = body ? body->GetString("Style") : "";
  const auto read = [&](const JsonDict& fields, const std::string& file) {
    ReadRecord(fields, shape, [report = item.Problems(file)](const JsonProblem& problem) {
      if (problem.Field != "Style") report(problem);
    });
  };
  // That one doesn't start from yet another: the car's record tells of it.
  if (!from.empty() && path == item.Path() && from != item.Name())
    Read(item, "cars/" + from + ".json", shape);
  if (!style.empty() || from.empty()) {
    const JsonValue styles = ReadJson(item.Read(kStyles), true);
    const JsonDictPtr found = ObjectOf(styles).GetJsonDict(style.empty() ? "Coupe" : style);
    if (!found && style.empty())
      throw Mistake{kStyles, 0, "lacks the style \"Coupe\" of cars that name none"};
    if (!found) throw JsonError("there is no style \"" + style + "\"", body->Find("Style")->Line());
    read(*found, kStyles);
  }
  const auto size = [&](const char* section, const char* name, float otherwise) {
    const JsonDictPtr record = car.GetJsonDict(section);
    const JsonValue* value = record ? record->Find(name) : nullptr;
    return value ? static_cast<float>(value->Number()) : otherwise;
  };
  Fit(shape, size("BaseChassisData", "Height", shape.Height / kLower) * kLower);
  shape.Width = size("BaseChassisData", "Width", shape.Width);
  shape.WheelRadius = size("BaseTyreData", "WheelRadius", shape.WheelRadius / kLargerWheels) * kLargerWheels;
  if (body) read(*body, path);
}

std::vector<CarOpening> ReadFace(Item& item, const char* side, const std::string& name) {
  std::vector<CarOpening> openings;
  if (name.empty()) return openings;
  const JsonValue faces = ReadJson(item.Read(kFaces), true);
  const JsonDictPtr ofSide = ObjectOf(faces).GetJsonDict(side);
  const JsonValue* face = ofSide ? ofSide->Find(name) : nullptr;
  if (!face) throw Mistake{item.Path(), 0, std::string("there is no ") + side + " \"" + name + "\""};
  ReadAs(*face, openings, item.Problems(kFaces));
  for (const CarOpening& opening : openings)
    if (opening.At.size() < (opening.Look == CarFilling::Round ? 1u : 2u))
      throw Mistake{kFaces, face->Line(), "an opening of " + name + " has too few corners"};
  return openings;
}

}  // namespace

CarShape ReadCarShape(Item& item) {
  CarShape shape;
  Read(item, item.Path(), shape);
  for (const auto& [name, metres] :
       {std::pair("Length", shape.Length), std::pair("Width", shape.Width), std::pair("Height", shape.Height),
        std::pair("Wheelbase", shape.Wheelbase), std::pair("WheelRadius", shape.WheelRadius)})
    if (metres <= 0) throw Mistake{item.Path(), 0, std::string("a car's ") + name + " must be above 0"};
  shape.FrontOpenings = ReadFace(item, "Front", shape.Front);
  shape.RearOpenings = ReadFace(item, "Rear", shape.Rear);
  shape.FlankOpenings = ReadFace(item, "Flank", shape.Flank);
  shape.BonnetOpenings = ReadFace(item, "Bonnet", shape.Bonnet);
  return shape;
}
