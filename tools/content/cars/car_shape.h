// The numbers that make one car's body look different from another's. They stand as "Body" in the car's file;
// metres, unless they say otherwise.
#pragma once

#include <string>
#include <vector>

#include "engine/base/field_limits.h"

ENUM(CarTail, Boot, Hatch, Bed)
ENUM(CarRoof, Painted, Black, White, Floating, Open)  // a floating one has black pillars
ENUM(CarRim, Straight, Split, Twisted, Crossed, Forked)
ENUM(CarWing, None, Spoiler, Hoop, Racing, Roof)
ENUM(CarFilling, Bars, Slats, Mesh, Crate,  // grilles
     Black,                                 // a glossy panel
     Eyes, Blade, Ring, Blocks, Amber,      // lamps behind a lens
     Round)                                 // a lamp that stands out, with only a middle and a size

// An opening in the body, or the right half of one that reaches to the middle. They stand in car_faces.json.
struct CarOpening {
  CarFilling Look = CarFilling::Mesh;
  std::vector<Vector2> At;  // the corners of a convex outline, or two opposite ones of a rectangle
  float Corner = 0.02f;
  float Size = 0.08f;  // the radius of a round lamp
  int Count = 2;       // of eyes or blocks
  bool Chrome = false;

  RECORD(Look, At, Corner, Size, Count, Chrome)
};
LIMITS(CarOpening, {"At", -1, 3}, {"Corner", 0, 0.3}, {"Size", 0.01, 0.25}, {"Count", 1, 12})

struct CarShape {
  // Size and stance. Width, height and wheels follow the car's record.
  float Length = 4.5f, Width = 1.86f, Height = 1.3f;
  float Wheelbase = 2.65f, FrontOverhang = 0.85f, RideHeight = 0.12f;
  float NoseRise = 0, TailRise = 0.1f;  // of the lower edge, towards the ends

  // The upper edge of the flank from front to rear, and the middle of bonnet and deck where the glass ends.
  float NoseHeight = 0.66f, FenderHeight = 0.82f, BeltHeight = 0.88f, HaunchHeight = 0.93f, TailHeight = 0.9f;
  float HoodHeight = 0.92f, DeckHeight = 0.98f;
  // The cabin: places counted back from the front axle.
  float ScreenBase = 0.55f, ScreenTop = 1.25f, RoofEnd = 2.1f, GlassEnd = 2.85f;
  float RoofWidth = 0.62f;  // of the whole width
  float RoofDrop = 0.06f;   // at its rear end
  CarTail Tail = CarTail::Boot;
  CarRoof Roof = CarRoof::Painted;

  // Nose and tail.
  float NosePlan = 0.3f, TailPlan = 0.18f;    // how far the corners lie behind the middle
  float NoseLean = 0.1f, TailLean = 0.06f;    // how far the upper edge lies behind the bumper
  float NoseRound = 0.1f, TailRound = 0.04f;  // how far that edge is rounded
  float NoseTuck = 0.03f, TailTuck = 0.14f;   // how far the lower edge lies behind the bumper
  float HoodBulge = 0.015f, TailLip = 0.03f, Fins = 0;

  // The flank.
  float Waist = 0.03f;     // how much narrower the car is at the doors
  float Shoulder = 0.09f;  // from the upper edge down to the shoulder line
  float Crease = 1;        // how sharp that is: 0 soft, 1 like a knife
  float Hollow = 0.04f;    // how far the doors are drawn in above the sill
  float FrontFlare = 0.03f, RearFlare = 0.04f, ArchGap = 0.02f;
  bool BlackArches = false;

  // Doors and windows.
  int Doors = 2;
  float DoorLength = 1.15f;
  float WindowEnd = 2.35f, WindowSlant = 0.5f;  // the rear edge of the side window, and how it leans
  float RearWindowGap = 0.04f;                  // below it

  // Names in car_faces.json, and what they stand for.
  std::string Front, Rear, Flank, Bonnet;
  std::vector<CarOpening> FrontOpenings, RearOpenings, FlankOpenings, BonnetOpenings;

  // What is mounted.
  float Chrome = 0;           // the height of chrome bumpers; with them, all trim is chrome
  float Lip = 0;              // how far splitter and sills stand out
  float Scooped = 0;          // the height of a scoop on the bonnet
  float PlateHeight = 0.55f;  // as a share of the tail
  CarWing Wing = CarWing::None;
  float WingHeight = 0.15f;
  int Exhausts = 1;  // on each side
  float ExhaustPlace = 0.55f, ExhaustSize = 0.045f;
  bool SidePipes = false;

  // Wheels.
  CarRim Rim = CarRim::Straight;
  int Spokes = 5;
  float WheelRadius = 0.35f, RimSize = 0.76f;  // of rims: as a share of the wheel
  float SpokeWidth = 0.035f, RimDish = 0;      // with a dish, the spokes lie that deep behind a polished lip
  float FrontTyre = 0.245f, RearTyre = 0.285f;
  bool Machined = false;  // the faces of the spokes are bright
  Colour RimTint{0.8f, 0.81f, 0.84f}, Calliper{0.8f, 0.08f, 0.05f}, Seats{0.3f, 0.3f, 0.32f};

  // Of car_paints.json: the one that it comes in, and those that it can have besides.
  std::string Paint;
  std::vector<std::string> Paints;

  // x to the right, z forward; the ground below the middle between the axles is the origin.
  float Axle() const { return Wheelbase / 2; }
  float NoseZ() const { return Axle() + FrontOverhang; }
  float TailZ() const { return NoseZ() - Length; }
  float CowlZ() const { return Axle() - ScreenBase; }
  float DeckZ() const { return std::max(Axle() - GlassEnd, TailZ() + 0.09f); }
  float DoorZ() const { return std::min(CowlZ() - 0.14f, Axle() - ArchRadius() - 0.12f); }  // its front edge
  float ArchRadius() const { return WheelRadius + ArchGap; }

  RECORD(Length, Width, Height, Wheelbase, FrontOverhang, RideHeight, NoseRise, TailRise, NoseHeight,
         FenderHeight, BeltHeight, HaunchHeight, TailHeight, HoodHeight, DeckHeight, ScreenBase, ScreenTop,
         RoofEnd, GlassEnd, RoofWidth, RoofDrop, Tail, Roof, NosePlan, TailPlan, NoseLean, TailLean,
         NoseRound, TailRound, NoseTuck, TailTuck, HoodBulge, TailLip, Fins, Waist, Shoulder, Crease, Hollow,
         FrontFlare, RearFlare, ArchGap, BlackArches, Doors, DoorLength, WindowEnd, WindowSlant,
         RearWindowGap, Front, Rear, Flank, Bonnet, Chrome, Lip, Scooped, PlateHeight, Wing, WingHeight,
         Exhausts, ExhaustPlace, ExhaustSize, SidePipes, Rim, Spokes, WheelRadius, RimSize, SpokeWidth,
         RimDish, FrontTyre, RearTyre, Machined, RimTint, Calliper, Seats, Paint, Paints)
};
LIMITS(CarShape, {"Length", 2.4, 6.5}, {"Width", 1.2, 2.4}, {"Height", 0.85, 2.2}, {"Wheelbase", 1.7, 3.9},
       {"FrontOverhang", 0.4, 1.4}, {"RideHeight", 0.04, 0.5}, {"NoseRise TailRise", 0, 0.4},
       {"NoseHeight FenderHeight BeltHeight HaunchHeight TailHeight HoodHeight DeckHeight", 0.35, 1.5},
       {"ScreenBase", -0.3, 1.6}, {"ScreenTop", 0.3, 2.2}, {"RoofEnd WindowEnd", 1, 3.6},
       {"GlassEnd", 1.3, 4.5}, {"RoofWidth", 0.35, 0.95}, {"RoofDrop", 0, 0.3}, {"NosePlan TailPlan", 0, 0.6},
       {"NoseLean TailLean", -0.2, 0.3}, {"NoseRound TailRound", 0.01, 0.35}, {"NoseTuck TailTuck", 0, 0.4},
       {"HoodBulge", -0.1, 0.15}, {"TailLip Waist Lip Chrome", 0, 0.2}, {"Fins Scooped", 0, 0.3},
       {"Shoulder", 0.03, 0.3}, {"Crease", 0, 1}, {"Hollow FrontFlare RearFlare RimDish", 0, 0.15},
       {"ArchGap", 0, 0.1}, {"Doors", 2, 4}, {"DoorLength", 0.4, 1.7}, {"WindowSlant", 0, 2},
       {"RearWindowGap", 0, 0.4}, {"PlateHeight", 0.1, 0.95}, {"WingHeight", 0.02, 0.6}, {"Exhausts", 0, 4},
       {"ExhaustPlace", 0, 0.9}, {"ExhaustSize", 0.01, 0.12}, {"Spokes", 3, 40}, {"WheelRadius", 0.2, 0.55},
       {"RimSize", 0.4, 0.92}, {"SpokeWidth", 0.004, 0.15}, {"FrontTyre RearTyre", 0.1, 0.5},
       {"RimTint Calliper Seats", 0, 1})
