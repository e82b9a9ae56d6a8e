// The numbers that make one car's body look different from another's. They stand as "Body" in the car's file;
// metres, unless they say otherwise.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

ENUM(CarTail, Boot, Hatch, Bed)
ENUM(CarRim, Straight, Split, Twisted, Crossed)
ENUM(CarGrille, Bars, Slats, Mesh)
ENUM(CarLamp, Strip, Brow, Round, Blocks)

// An opening in the front or the rear, the right half of it. X counts from the middle around the corner, Y
// from the ground.
struct CarOpening {
  float X = 0, Y = 0.5f, Width = 0, Height = 0.1f;  // X and Y of its middle; none without a width
  float Slant = 0;                                  // how much higher its outer end is, for each metre
  float Taper = 0;  // how much lower its outer end is than its inner, as a share
  float Corner = 0.02f;

  RECORD(X, Y, Width, Height, Slant, Taper, Corner)
};

struct CarShape {
  // Size and stance. Width, height and wheels are those of the car's record.
  float Length = 4.5f, Width = 1.86f, Height = 1.3f;
  float Wheelbase = 2.65f, FrontOverhang = 0.85f, RideHeight = 0.14f;

  // The body seen from the side, from front to rear: heights, and places counted back from the front axle.
  float NoseHeight = 0.66f, FenderHeight = 0.82f, BeltHeight = 0.9f, HaunchHeight = 0.95f, TailHeight = 0.93f;
  float HoodHeight = 0.92f;  // in the middle, before the windscreen
  float ScreenBase = 0.55f, ScreenTop = 1.25f, RoofEnd = 2.1f, GlassEnd = 2.85f;
  float DeckHeight = 0.98f;  // where the rear window ends
  CarTail Tail = CarTail::Boot;
  bool Open = false;  // without a roof: only the windscreen stands

  // Seen from above and from the ends.
  float NosePlan = 0.3f, TailPlan = 0.18f;  // how far the corners lie behind the middle of nose and tail
  float NoseLean = 0.1f, TailLean = 0.06f;  // how far the upper edge lies behind the bumper
  float RoofWidth = 0.6f;                   // of the whole width
  float Waist = 0.025f;                     // how much narrower the car is at the doors
  float Shoulder = 0.1f;                    // from the belt down to the shoulder line
  float Hollow = 0.03f;                     // how far the doors lie behind shoulder and sill
  float FrontFlare = 0.02f, RearFlare = 0.03f, ArchGap = 0.035f;
  float HoodBulge = 0, TailLip = 0.03f;
  float Crease = 1.5f, NoseEdge = 1.5f, TailEdge = 2;  // how sharp these lines are: 0 soft, 3 like a knife

  // Doors and windows.
  int Doors = 2;
  float DoorLength = 1.15f;
  float Pillar = 0.05f, WindowEnd = 2.35f,
        WindowSlant = 0.5f;  // the rear edge of the side window, and how it leans

  // Openings, lamps and trim.
  CarOpening Grille{0, 0.42f, 0.9f, 0.12f}, Intake{0, 0.26f, 1.2f, 0.1f};
  CarGrille GrilleLook = CarGrille::Bars;
  CarOpening NosePanel, TailPanel;  // black, between and around the lamps
  CarOpening Scoop;                 // in the side: here X counts back from the front axle
  CarOpening HeadLamp{0.66f, 0.6f, 0.4f, 0.1f, 0.1f, 0.3f}, TailLamp{0.62f, 0.78f, 0.5f, 0.09f, 0, 0.2f};
  CarLamp HeadLampLook = CarLamp::Strip, TailLampLook = CarLamp::Strip;
  float Skirt = 0.9f;  // black from below up to this line: 1 is the sill
  float Lip = 0;       // how far the lower edge stands out, as a splitter
  float Scooped = 0;   // the height of a scoop on the bonnet
  float Fins = 0;      // how much higher the edges of the tail are than its middle
  float Chrome = 0;    // the height of chrome bumpers
  float PlateHeight = 0.55f;
  float WingHeight = 0;  // above the tail; none without
  int Exhausts = 1;      // on each side
  float ExhaustPlace = 0.55f, ExhaustSize = 0.045f;

  // Wheels.
  CarRim Rim = CarRim::Straight;
  int Spokes = 5;
  float WheelRadius = 0.335f, RimSize = 0.7f;  // of rims: as a share of the wheel
  float SpokeWidth = 0.035f, RimDish = 0.02f;
  float FrontTyre = 0.235f, RearTyre = 0.275f;
  Colour RimTint{0.7f, 0.71f, 0.74f};

  // Of car_paints.json: the one that it comes in, and those that it can have besides.
  std::string Paint;
  std::vector<std::string> Paints;

  RECORD(Paint, Paints, Length, Width, Height, Wheelbase, FrontOverhang, RideHeight, NoseHeight, FenderHeight,
         BeltHeight, HaunchHeight, TailHeight, HoodHeight, ScreenBase, ScreenTop, RoofEnd, GlassEnd,
         DeckHeight, Tail, Open, NosePlan, TailPlan, NoseLean, TailLean, RoofWidth, Waist, Shoulder, Hollow,
         FrontFlare, RearFlare, ArchGap, HoodBulge, TailLip, Crease, NoseEdge, TailEdge, Doors, DoorLength,
         Pillar, WindowEnd, WindowSlant, Grille, Intake, GrilleLook, NosePanel, TailPanel, Scoop, HeadLamp,
         TailLamp, HeadLampLook, TailLampLook, Skirt, Lip, Scooped, Fins, Chrome, PlateHeight, WingHeight,
         Exhausts, ExhaustPlace, ExhaustSize, Rim, Spokes, WheelRadius, RimSize, SpokeWidth, RimDish,
         FrontTyre, RearTyre, RimTint)
};
