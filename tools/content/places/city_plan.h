// The city of the career's map, as content/city/*.json writes it down. Places are [east, north]; a district is 6.4
// wide, and a house some 0.1 high.
#pragma once

#include <vector>

#include "engine/base/colour.h"
#include "engine/base/field_limits.h"

// An outline; with a width, a band along the line; of one point, a disc.
struct CityRegion {
  std::vector<Vector2> Line;
  float Width = 0;
  int Round = 0;  // its corners are cut so many times
  Vector3 Colour{0};
  RECORD(Line, Width, Round, Colour)

  void Prepare(Vector2 origin);
  float Distance(Vector2 place) const;  // negative inside; only roughly when it is far

  Vector2 Low{0}, High{0};
};
LIMITS(CityRegion, {"Line", -100, 100}, {"Width", 0, 10}, {"Round", 0, 5}, {"Colour", 0, 20})

ENUM(CityFilling, Houses, Blocks, Sheds, Containers, Trees, Glasshouses)

// A grid of streets, and what stands between them.
struct CityQuarter {
  CityRegion Area;
  CityFilling Filling = CityFilling::Houses;
  Vector2 Block{0.5f, 0.36f}, Lots{3, 2}, Height{0.05f, 0.1f};
  float Turn = 0, Bend = 0;  // degrees; how far the streets wander
  float Street = 0.06f;      // their width; 0 for none
  float Gaps = 0.1f;         // the share of lots with a tree in place of a house
  Vector3 Light{1}, Wall{0.5f};
  Vector3 Peak{0};  // around x and y, buildings are up to z times higher
  RECORD(Area, Filling, Block, Lots, Height, Turn, Bend, Street, Gaps, Light, Wall, Peak)
};
LIMITS(CityQuarter, {"Block", 0.08, 10}, {"Lots", 1, 12}, {"Height", 0.005, 3}, {"Turn", -360, 360},
       {"Bend", 0, 2}, {"Street", 0, 1}, {"Gaps", 0, 1}, {"Light Wall", 0, 20}, {"Peak", -100, 100})

// A row of lamps through [east, up, north]; with a radius, an upright ring around the one point.
struct CityLamps {
  std::vector<Vector3> Line;
  Vector3 Light{1};
  float Every = 0.1f, Size = 0.08f, Radius = 0;
  float Pool = 0.12f;  // how far each lights the ground
  bool Blinks = false;
  RECORD(Line, Light, Every, Size, Radius, Pool, Blinks)
};
LIMITS(CityLamps, {"Line", -100, 100}, {"Light", 0, 50}, {"Every", 0.01, 50}, {"Size", 0, 2},
       {"Radius Pool", 0, 5})

struct CityDistrict {
  Vector2 Middle{0};  // from which its places count
  std::vector<CityRegion> Land, Water;
  std::vector<CityRegion> Grounds;    // sand, lawn and concrete, on which nothing is built
  std::vector<CityRegion> Roads;      // in the colour of their lamps
  std::vector<CityRegion> Runways;    // paved, and without traffic
  std::vector<CityQuarter> Quarters;  // where they overlap, the first one holds
  std::vector<CityLamps> Lamps;
  RECORD(Middle, Land, Water, Grounds, Roads, Runways, Quarters, Lamps)
};
LIMITS(CityDistrict, {"Middle", -100, 100})

struct CityPlan {
  Vector2 From{0}, To{0};  // corners of the ground
  int Slices = 1;          // from west to east: what is out of sight isn't drawn
  std::vector<CityDistrict> Districts;
  RECORD(From, To, Slices, Districts)

  CityDistrict Joined() const;  // all districts as one, with prepared regions
};
LIMITS(CityPlan, {"From To", -60, 60}, {"Slices", 1, 64})
