// A number that counts to its new value: 0.3 seconds for each digit of the difference.
#pragma once

class Counter {
 public:
  // The first target is there at once, as is one to which it jumps. Answers how far it is from the last.
  int CountTo(int target, bool jump = false);
  bool Advance(float seconds);  // true when Shown() has to be written anew

  int Shown() const { return mShown; }
  int Target() const { return mTarget; }
  bool IsCounting() const { return mIsCounting; }

 private:
  int mShown = 0, mStart = 0, mTarget = 0;
  float mTime = 0, mDuration = 0;
  bool mHasTarget = false, mIsCounting = false;
};
