// Makes the files that the game loads from those that people write, checks them, and leaves alone what is up
// to date.
#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <stop_token>
#include <vector>

#include "content/code_files.h"
#include "content/kind.h"

class Builder {
 public:
  struct Settings {
    std::string Source = "content", Out = "build/content";
    Strings Only;  // patterns of the source files to make and check; all without any
    int Threads = 1;
    // A file that takes longer would take for ever. Watched by the thread sanitizer, music takes some minutes.
    std::chrono::seconds LongestStep{__has_feature(thread_sanitizer) ? 3600 : 180};
  };

  explicit Builder(Settings settings) : mSettings(std::move(settings)) {}
  // Sorted by file and line. What keeps everything from being made, such as a full disk, is a std::runtime_error.
  std::vector<Mistake> Run();
  std::string LineOf(const Mistake& mistake) const;  // "content/cars/FordGT.json:12: what is wrong"

 private:
  friend class Item;
  // What one kind has to do.
  struct Work {
    Kind* Maker;
    std::string Code;  // digest of the code that makes it; empty when it is always made
    std::vector<Item> Items;
    Item All;
  };

  void FindWork();
  void DigestCode(Work& work);
  static std::string RecordName(const Work& work, const Item& item);
  std::string Sign(const Work& work, const Item& item) const;
  bool IsWanted(const Item& item) const;
  bool TakeOver(const Work& work, Item& item, bool hasToMatch);  // what was made in the build before
  void Make(const Work& work, Item& item);
  void KeepBefore(const Work& work, Item& item);  // what the build before has made of it, and its names
  void Finish(Work& work);
  void Guard(Item& item, const std::function<void()>& action);  // what is thrown is its mistake
  void WatchSteps(const std::stop_token& done);
  std::vector<const Item*> AllItems() const;  // those for what is packed together, too
  void InParallel(size_t count, const std::function<void(size_t)>& action) const;
  void ShowProgress();  // one line that moves, on a terminal

  void ClaimFolder() const;
  void ReadRecords();
  void NoteBegun(const Work& work, const Item& item) const;
  void WriteBuilt(const std::string& path, std::string_view bytes);
  void WriteRecords() const;
  void DeleteOld() const;
  bool IsWithin(const std::string& path) const;
  void ReportUnread();
  void ResolveNames();

  std::string SourcePath(const std::string& path) const { return mSettings.Source + "/" + path; }
  std::string OutPath(const std::string& path) const { return mSettings.Out + "/" + path; }

  Settings mSettings;
  CodeFiles mCode{SourcePath("..")};
  std::vector<std::string> mSources;
  std::vector<Work> mWork;
  std::vector<std::pair<Work*, Item*>> mItems;  // of all kinds
  std::vector<Mistake> mMistakes;               // of no single item
  std::map<std::string, Item::Made> mRecords;   // of the build before, by kind and path
  std::set<std::string> mOlder;                 // what builds before this one have made
  std::mutex mMutex;
  std::map<std::string, std::string> mWriters;  // which source made each built file
  std::string mFailure;                         // what keeps everything from being made
  std::atomic<bool> mHasFailed = false;
  using Clock = std::chrono::steady_clock;
  const Clock::time_point mStart = Clock::now();
  std::map<const Item*, Clock::time_point> mSteps;  // what is being made or checked, and since when
  size_t mDone = 0;                                 // of the items
};
