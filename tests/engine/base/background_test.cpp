/*
 * Runs small jobs beside the test and checks how results, errors and the end of the program are
 * dealt with. Background<int> hands its outcome to whoever holds it, while RunBeside and
 * WaitForNetworkBeside have no holder, so their errors go to the log.
 */
#include "engine/base/background.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/digest.h"
#include "engine/base/log.h"

namespace {

// Adds work when it goes, as the last holder of something may.
struct Successor {
  explicit Successor(std::atomic<int>* count) : Count(count) {}
  ~Successor() {
    RunBeside([count = Count] { ++*count; });
  }
  std::atomic<int>* Count;
};

TEST(Background, WorksBesideAndHandsOverResultsAndErrors) {
  std::vector<Background<int>> work;
  for (int i = 0; i < 100; ++i) work.emplace_back([i] { return i * i; });
  // Its exception waits in the object and is thrown by Result, not by the constructor or IsDone.
  const Background<int> failing([]() -> int { throw std::runtime_error("lost"); });
  for (int i = 0; i < 100; ++i) {
    while (!work[static_cast<size_t>(i)].IsDone()) std::this_thread::yield();
    EXPECT_EQ(work[static_cast<size_t>(i)].Result(), i * i);
  }
  FinishBackgroundWork();
  EXPECT_TRUE(failing.IsDone());
  EXPECT_THROW(failing.Result(), std::runtime_error);
  EXPECT_FALSE(Background<int>().IsDone());
}

TEST(Background, AnErrorEndsOnlyTheWorkInWhichItHappens) {
  const LogCapture log;
  for (const bool atOnce : {false, true}) {
    DoBackgroundWorkAtOnce(atOnce);
    RunBeside([] { throw std::runtime_error("no paint"); });
    WaitForNetworkBeside([] { throw std::runtime_error("no server"); });
  }
  FinishBackgroundWork();
  // Two jobs in each of the two modes, with one line for each job.
  EXPECT_EQ(log.Lines().size(), 4u);
  EXPECT_TRUE(log.Contains("no paint") && log.Contains("no server"));
}

TEST(Background, MaySignUntilTheProgramHasEnded) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // in a program that has signed nothing yet
  const auto end = [] {
    RunBeside([] {
      // Stops only at a multiple of 5000, so signing goes on for a while after exit has begun.
      for (int i = 1; !IsProgramEnding() || i % 5000; ++i) HmacSha1("key", "text");
      std::fputs("signed", stderr);
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    std::exit(EXIT_SUCCESS);
  };
  EXPECT_EXIT(end(), testing::ExitedWithCode(EXIT_SUCCESS), "signed");
}

TEST(Background, WhatGoesWithTheWorkMayAddMore) {
  // Static, as the jobs of the last loop outlive this test and their successors still point here.
  static std::atomic<int> count{0};
  RunBeside([successor = std::make_shared<Successor>(&count)] {});
  while (count == 0) std::this_thread::yield();

  // At the end of the program there is nobody to do it, and nobody waits for it.
  for (int i = 0; i < 8; ++i)
    RunBeside([successor = std::make_shared<Successor>(&count)] {
      while (!IsProgramEnding()) std::this_thread::yield();
    });
}

}  // namespace
