// Liveries: a few drawings that fit any body. For each livery that a car's file lists there is the template
// "Liveries/<its asset's code>", with projectors placed for that car, and an icon of the same name.
//
// A drawing liveries/Flames.svg is 1200 wide, with the nose at the left. Its upper 200 are the flank, with the axles
// at 264 and 864 and the middle of the door at 100; it is mirrored for the other side. The lower 400 are the whole
// car from above. White and grey take the colour that the player chooses.
#include <map>
#include <set>

#include "content/cars/car_maths.h"
#include "content/cars/car_shape_reading.h"
#include "content/cars/livery_icon.h"
#include "content/pictures/clear_pixels.h"
#include "content/pictures/drawing.h"
#include "content/template_node.h"
#include "content/written.h"
#include "engine/base/text.h"

namespace {

constexpr const char* kDesigns = "liveries/Designs.json";
constexpr float kScale = 1.25f;

// One entry of the list, under the name of its drawing. Wraps takes the flank picture on to the
// middle of the car instead of stopping about a third of the way in.
struct Design {
  std::vector<Written<std::string>> Liveries;
  bool Wraps = false;
  RECORD(Liveries, Wraps)
};
using Designs = std::map<std::string, Design>;

// LiveryDesigns writes under this name and Liveries reads by it. Flames from above gives
// "Liveries/Flames/Top", and its painted copy "Liveries/Flames/BrushedTop".
std::string PictureName(const std::string& design, const char* view, bool brushed = false) {
  return Format("Liveries/{0}/{1}{2}", design, brushed ? "Brushed" : "", view);
}

Image Rows(const Image& image, int from, int to) {
  Image part(image.Width, to - from);
  std::copy_n(image.Pixel(0, from), part.Pixels.size(), part.Pixels.begin());
  return part;
}

// As somebody paints it on a wreck: with a wandering edge, and streaks where the brush ran dry.
Image Brushed(const Image& clean) {
  Image brushed(clean.Width, clean.Height);
  for (int y = 0; y < clean.Height; ++y)
    for (int x = 0; x < clean.Width; ++x) {
      const Vector3 at(x, y, 0);
      // Noise from 0 to 1 gives a shift of -2 to 2 pixels, the same in both directions. It changes
      // slowly from pixel to pixel, so edges wander instead of fraying.
      const int sway = RoundToInt(Noise(at * 0.06f) * 4 - 2);
      const Colour colour = clean.At(x + sway, y + sway);
      // The noise changes thirty times faster across the rows than along them (0.45 against
      // 0.015), which draws it out into long streaks.
      const float wet = colour.A > 0 ? Ease(0.05f, 0.4f, Noise(at * Vector3(0.015f, 0.45f, 1))) : 0;
      // A wet stroke keeps 0.95 of its opacity and a dry one 0.55, so a little of the car's colour
      // shows through even the best of it.
      brushed.Set(x, y, colour.WithAlpha(colour.A * (0.55f + 0.4f * wet)));
    }
  return brushed;
}

// Turns each drawing into four textures, top and flank, each clean and brushed, and checks the
// list of designs against drawings and cars.
class LiveryDesigns : public Kind {
 public:
  std::string Name() const override { return "livery designs"; }
  Strings Sources() const override { return {"liveries/*.svg", kDesigns}; }
  Strings Code() const override { return {"tools/content/cars/liveries.cpp"}; }

  void Make(Item& item) override {
    if (item.Path() == kDesigns) return CheckDesigns(item);
    const Drawing drawing(item.Path(), item.Text(), item.Read("pictures/_Style.svg"), {});
    for (Mistake& mistake : drawing.FindWrongNames()) item.Mistake(std::move(mistake));
    if (drawing.Width() != 1200 || drawing.Height() != 600)
      throw Mistake{item.Path(), 1, "a livery is 1200 wide and 600 high"};
    const Image both = drawing.Draw(kScale);
    // Row 0 is the bottom of the drawing, so the view from above, its lower 400 of 600, is the
    // first two thirds of the rows.
    const int split = both.Height * 2 / 3;
    for (auto [view, image] :
         {std::pair("Top", Rows(both, 0, split)), std::pair("Flank", Rows(both, split, both.Height))}) {
      SpreadEdges(image);
      for (const bool brushed : {false, true}) {
        const std::string name = PictureName(item.Name(), view, brushed);
        item.Write("textures/" + name + ".pixels", (brushed ? Brushed(image) : image).Pack());
        item.Define("texture", name);
      }
    }
  }

 private:
  // Defines a design and needs a car for each livery in the list. Liveries::Make does the reverse
  // for each car, so the two sides can be held against each other.
  static void CheckDesigns(Item& item) {
    const JsonValue json = item.Json();
    Designs designs;
    ReadWritten(json, designs, item.Problems());
    for (const auto& [name, value] : ObjectOf(json).Keys()) {
      if (const std::string drawing = "liveries/" + name + ".svg"; !item.Exists(drawing))
        item.Mistake(value.Line(), "there is no " + drawing);
      for (const Written<std::string>& livery : designs[name].Liveries) {
        item.Define("design of the livery", livery, livery.Line);
        item.Need("car with the livery", livery, livery.Line);
      }
    }
  }
};

// Place is where the projector stands, and Turn its angles in degrees. Scale holds half the
// picture's width and height, and then its reach from Place.
struct Projector {
  const char* View;
  Vector3 Place, Turn, Scale;
  bool IsSymmetric;
};

// Each looks along its z, with its x towards the tail.
std::array<Projector, 2> Projectors(const CarShape& car, bool wraps) {
  const float half = car.Width / 2, outside = 0.2f;
  // The drawing has its axles 600 of 1200 apart, so half its width is one wheelbase. The front
  // axle at 264 lies 336 before the middle, and 336 / 600 = 0.56 wheelbases.
  const Vector3 flank(-half - outside, (car.BeltHeight + car.RideHeight) / 2,
                      car.Axle() - car.Wheelbase * 0.56f);
  const Vector3 top(0, car.Height + 0.4f, (car.NoseZ() + car.TailZ()) / 2);
  // With a width of 1.8 the flank reaches 0.2 + 0.9 * 0.34 = 0.506 inwards. A wrapping one goes a
  // hair past the middle, so that it meets its mirror image without a gap. The top reaches from
  // above the roof down to a height of 0.
  return {{{"Flank",
            flank,
            {0, 90, 0},
            {car.Wheelbase, car.Wheelbase / 6, outside + half * (wraps ? 1.001f : 0.34f)},
            true},
           {"Top", top, {90, 90, 0}, {car.Length / 2 + 0.04f, half + 0.08f, top.y}, false}}};
}

// Writes a template and an icon for each livery of a car, out of the textures that LiveryDesigns
// has built.
class Liveries : public Kind {
 public:
  std::string Name() const override { return "liveries"; }
  Strings Sources() const override { return {"cars/*.json"}; }
  Strings Code() const override {
    return {"tools/content/cars/liver*", "tools/content/cars/car_*", "tools/content/pictures/clear_pixels.*"};
  }
  bool PacksBuiltFiles() const override { return true; }

  void Make(Item& item) override {
    const JsonValue json = item.Json();
    const JsonListPtr liveries = ObjectOf(json).GetJsonList("Liveries");
    if (!liveries || item.Name().ends_with("Boss")) return;  // which wears those of the ordinary car
    Designs designs;
    ReadWritten(item.Json(kDesigns), designs, item.Problems(kDesigns));
    std::set<std::string> names;
    for (const JsonValue& livery : liveries->Values()) {
      const std::string name = ObjectOf(livery).GetString("Name");
      // A second one would be written under the same name as the first, so the whole car is left
      // out until its list is right.
      if (!names.insert(name).second) return;  // its record tells of it
      item.Define({.What = "car with the livery", .Name = name, .IsOnly = false});
      item.Need("design of the livery", name, livery.Line());
    }
    const CarShape shape = ReadCarShape(item);
    const CarModel model = MakeCar(CarSkin(shape), CarDetail::Coarse);
    for (int i = 0; i < liveries->Count(); ++i) {
      const std::string name = liveries->GetJsonDict(i)->GetString("Name");
      const auto design = std::ranges::find_if(designs, [&](const auto& entry) {
        return std::ranges::any_of(entry.second.Liveries,
                                   [&](const auto& livery) { return livery.Value == name; });
      });
      // Both cases are told of elsewhere: the missing design by Need above, the missing drawing by
      // CheckDesigns.
      if (design == designs.end() || !item.Exists("liveries/" + design->first + ".svg")) continue;
      Write(item, "Liveries/" + ToLower(item.Name() + "_Livery_" + name), design->first,
            Projectors(shape, design->second.Wraps), model);
    }
  }

 private:
  static void Write(Item& item, const std::string& name, const std::string& design,
                    std::span<const Projector> projectors, const CarModel& model) {
    TemplateNode root;
    std::vector<LiveryStamp> stamps;
    for (const Projector& projector : projectors) {
      const std::string picture = PictureName(design, projector.View);
      Image image = Image::Unpack(item.ReadBuilt("textures/" + picture + ".pixels")).value();
      // A view in which nothing is drawn gets neither projector nor stamp.
      if (std::ranges::count(image.Pixels, 0) == std::ssize(image.Pixels)) continue;
      // The icon uses the same placing as the template, but inverted: it starts from a place on
      // the car and asks where in the picture that lies.
      stamps.push_back({glm::inverse(MatrixOf(projector.Place, FromEuler(projector.Turn), projector.Scale)),
                        std::move(image), projector.IsSymmetric});
      root.Add(TemplateNode(projector.View)
                   .At(projector.Place)
                   .Turned(projector.Turn)
                   .Scaled(projector.Scale)
                   .With("CarLiveryProjector",
                         {{"liveryTextures",
                           TemplateNode::List(PictureName(design, projector.View, true), picture, picture)},
                          {"enableSymmetryX", projector.IsSymmetric},
                          {"stencilMask", true},
                          {"stencilMaskScale", 4.0f},
                          {"stencilMaskStrength", 0.5f}}));
    }
    item.Write("templates/" + name + ".json", root.Json().ToString());
    item.Define("template", name);
    const Image icon = MakeLiveryIcon(model, stamps);
    item.Write("textures/" + name + ".pixels", icon.Pack());
    // The size is given as half the pixels: 300 by 168 is written as 150 by 84.
    item.Write("textures/" + name + ".json",
               Format(R"({{"width":{0},"height":{1}}})", icon.Width / 2, icon.Height / 2));
    item.Define("texture", name);
  }
};

const AddKind<LiveryDesigns> kLiveryDesigns;
const AddKind<Liveries> kLiveries;

}  // namespace
