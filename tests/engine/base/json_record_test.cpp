/*
 * Reads JSON texts into records and writes them back, through the field lists that RECORD
 * declares. ReadAs fills what it can, reports what does not fit to a callback and goes on; Read
 * turns these reports into lines that can be compared. The last test does the same with a lone
 * Curve.
 */
#include "engine/base/json_record.h"

#include <gmock/gmock.h>

#include "engine/base/curve.h"
#include "engine/base/text.h"

namespace {

using testing::ElementsAre;

ENUM(Drive, Front = 1, Rear = 4)

struct Tyre {
  float Grip = 1;
  int16_t Width = 205;
  RECORD(Grip, Width)
};

// With defaults such as 100 and {1, 2, 3}, a value that was kept can be told from one that was
// cleared.
struct CarRecord {
  std::string Key = "default";
  int Price = 100;
  int64_t Sold = 0;
  double Exact = 0;
  bool Electric = false;
  Drive Axle = Drive::Front;
  std::vector<Tyre> Tyres{{2, 1}, {3, 1}, {4, 1}};
  std::array<int, 3> Gears{1, 2, 3};
  std::vector<bool> Flags;
  std::map<std::string, Tyre> Spares;
  Vector3 Place{1, 2, 3};
  Quaternion Turn{1, 0, 0, 0};
  Colour Paint;
  Curve Torque;
  DateTime Released;
  RECORD(Key, Price, Sold, Exact, Electric, Axle, Tyres, Gears, Flags, Spares, Place, Turn, Paint, Torque,
         Released)
};

std::vector<std::string> Read(const char* text, CarRecord& car) {
  std::vector<std::string> problems;
  ReadAs(ReadJson(text, true), car, [&](const JsonProblem& problem) {
    problems.push_back(Format("{0} {1}: {2}", problem.Line, problem.Field, problem.Text));
  });
  return problems;
}

TEST(JsonRecord, ReadsAndWritesEveryKindOfField) {
  const char* text = R"({
    "Key": "zephyr", "Price": 2500, "Sold": 4294967296, "Exact": 2.5, "Electric": true, "Axle": "Rear",
    "Tyres": [ { "Grip": 0.1 }, { "Width": 300 } ], "Gears": [4, 5, 6], "Flags": [true, false],
    "Spares": { "left": { "Width": 9 } }, "Place": { "y": 7 }, "Turn": [0, 90, 0], "Paint": [1, 0.5, 0.25],
    "Torque": [[0, 0, 2], [1, 10]], "Released": "06/30/2015 17:05:00" })";
  CarRecord car;
  EXPECT_THAT(Read(text, car), ElementsAre());
  // Once as read, and once through the writer and back.
  for (int round = 0; round < 2; ++round) {
    EXPECT_EQ(car.Key, "zephyr");
    EXPECT_EQ(car.Price, 2500);
    EXPECT_EQ(car.Sold, 4294967296);
    EXPECT_EQ(car.Exact, 2.5);
    EXPECT_TRUE(car.Electric);
    EXPECT_EQ(car.Axle, Drive::Rear);
    ASSERT_EQ(car.Tyres.size(), 2u);  // a new list, with new items
    EXPECT_EQ(car.Tyres[0].Grip, 0.1f);
    // From Tyre's own defaults, as the text gives no width; the three default tyres had 1.
    EXPECT_EQ(car.Tyres[0].Width, 205);
    EXPECT_EQ(car.Tyres[1].Grip, 1);
    EXPECT_THAT(car.Gears, ElementsAre(4, 5, 6));
    EXPECT_THAT(car.Flags, ElementsAre(true, false));
    EXPECT_EQ(car.Spares.at("left").Width, 9);
    EXPECT_EQ(car.Place, Vector3(1, 7, 3));
    // Three numbers are angles in degrees: 90 about y gives the sine of 45.
    EXPECT_NEAR(car.Turn.y, 0.70710678f, 1e-6f);
    EXPECT_EQ(car.Paint, Colour(1, 0.5f, 0.25f, 1));
    EXPECT_EQ(car.Torque.Keys()[0].TangentIn, 2);
    EXPECT_EQ(car.Torque.At(1), 10);
    EXPECT_EQ(car.Released, DateTime(2015, 6, 30, 17, 5));
    const std::string written = WriteRecord(car).ToString();
    // Back to the defaults, so that the second round sees just what the written text brings.
    car = {};
    EXPECT_THAT(Read(written.c_str(), car), ElementsAre());
  }
}

// Problems come in the order of the text, with its line and the path to the field. 40000 is above
// 32767, the most an int16_t holds, and so too large for Width.
TEST(JsonRecord, ReportsWhatItCannotUseAndKeepsTheRest) {
  const char* text = R"({
    "Price": "much", "Key": 5, "Colour": 1, "Axle": "Middle",
    "Tyres": [ {}, { "Width": 40000 }, 7 ],
    "Gears": [1, 2, 3, 4], "Place": [1, 2], "Spares": { "left": { "Grip": true } },
    "Electric": 1, "Torque": [[5, 1], [4, 1]], "Released": "yesterday", "Sold": 1.5
  })";
  CarRecord car;
  EXPECT_THAT(
      Read(text, car),
      ElementsAre(
          "2 Price: this is a text, not a number", "2 Key: this is a whole number, not a text",
          "2 Colour: there is no such field", "2 Axle: Drive has no value \"Middle\", only Front, Rear",
          "3 Tyres[1].Width: this number is too large", "3 Tyres[2]: this is a whole number, not an object",
          "4 Gears: there is room for 3 only", "4 Place: this needs 3 numbers",
          "4 Spares.left.Grip: this is true or false, not a number",
          "5 Electric: this is a whole number, not true or false", "5 Torque: keys must be in order of time",
          "5 Released: this is no date; write it as MM/dd/yyyy HH:mm:ss",
          "5 Sold: this is a number, not a whole number"));
  EXPECT_EQ(car.Price, 100);
  EXPECT_EQ(car.Key, "default");
  EXPECT_EQ(car.Place, Vector3(1, 2, 3));
}

TEST(JsonRecord, CurvesWithoutSlopesStayBetweenTheirKeys) {
  Curve curve;
  ReadAs(ReadJson("[[0, 0], [1, 10], [2, 10], [3, 4]]"), curve);
  float last = 0;
  // Between 0 and 10 the curve must not turn back, and between two equal keys it stays flat: no
  // swing above 10 to get smoothly round.
  for (float time = 0; time <= 1; time += 0.05f) {
    EXPECT_GE(curve.At(time), last);
    last = curve.At(time);
  }
  EXPECT_FLOAT_EQ(curve.At(1.5f), 10);
  EXPECT_LE(curve.At(2.1f), 10);

  // A step, also after it was written.
  ReadAs(ReadJson("[[0, 1, 0, null], [1, 5, null, 0]]"), curve);
  // The text is complete before the reading changes the curve it was made from. A null as a slope
  // means a step, so 1 holds until time 1.
  ReadAs(WriteField(FieldTypeOf<Curve>(), &curve), curve);
  EXPECT_EQ(curve.At(0.99f), 1);
  EXPECT_EQ(curve.At(1), 5);

  ReadAs(ReadJson("null"), curve);
  EXPECT_TRUE(curve.Empty());
}

}  // namespace
