/*
 * Lists enumerators and fields once in a macro, then reaches them by name at run time: a field's
 * table entry turns an object's address into the field's address, and its type handles lists and
 * nested records without knowing their C++ type.
 */
#include "engine/base/reflect.h"

#include <gtest/gtest.h>

ENUM(Gear, Reverse = -1, Neutral, First, Top = 6)

struct Wheel {
  float Radius = 0.3f;
  RECORD(Radius)
};

struct Car {
  std::string Key;
  std::vector<Wheel> Wheels;
  Gear Selected = Gear::Neutral;
  RECORD(Key, Wheels, Selected)
};

struct RaceCar : Car {
  int Number = 7;
  RECORD_FROM(Car, Number)
};

TEST(Reflect, EnumerationsKnowTheirNamesAndNumbers) {
  EXPECT_EQ(EnumName(Gear::Reverse), "Reverse");
  EXPECT_EQ(EnumName(Gear::First), "First");
  // A number without a name is written as digits.
  EXPECT_EQ(EnumName(static_cast<Gear>(42)), "42");
  EXPECT_EQ(EnumFromName<Gear>("Top"), Gear::Top);
  EXPECT_FALSE(EnumFromName<Gear>("top"));
}

TEST(Reflect, RecordsAreReachedByFieldName) {
  RaceCar car;
  const FieldTable& fields = RecordFields<RaceCar>();
  // Three fields of Car and one of its own.
  ASSERT_EQ(fields.Fields().size(), 4u);
  *static_cast<int*>(fields.Find("Number")->In(&car)) = 12;
  EXPECT_EQ(car.Number, 12);

  const FieldInfo* wheels = fields.Find("Wheels");
  wheels->Type->Resize(wheels->In(&car), 4);
  const FieldType& wheel = wheels->Type->Item();
  // Taken after Resize, as growing a vector may move its elements.
  void* second = wheels->Type->At(wheels->In(&car), 1);
  *static_cast<float*>(wheel.Record().Find("Radius")->In(second)) = 0.5f;
  EXPECT_EQ(car.Wheels[1].Radius, 0.5f);
  EXPECT_EQ(fields.Find("number"), nullptr);
}
