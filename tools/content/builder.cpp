/*
 * Turns source files into built ones and does again only what has changed since the build before.
 * Run claims the output folder, reads the old records and finds the work, then makes and finishes
 * it in three rounds; old files are deleted and new records written after that. Whether an earlier
 * result can stay is decided by a signature over the maker's code and what the item has read.
 * Threads share mWriters, mSteps, mDone and mFailure under mMutex. What a maker throws becomes a
 * mistake of its item, while a failed write ends the build.
 */
#include "content/builder.h"

#include <fnmatch.h>
#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <filesystem>
#include <thread>
#include <tuple>
#include <unordered_map>

#include "engine/base/digest.h"
#include "engine/base/file.h"
#include "engine/base/json_record.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

namespace fs = std::filesystem;

namespace {

// A folder that has this one in it is the builder's own.
constexpr const char* kKept = "/.kept";
constexpr const char* kRecords = "/.kept/made.json";
// Whose making has begun. One that was killed in the middle leaves files that its older record doesn't know.
constexpr const char* kBegun = "/.kept/begun";
// New files, each noted before it is written: what no record tells of is never deleted.
constexpr const char* kWritten = "/.kept/written";

bool MatchesAny(const std::string& path, const Strings& patterns) {
  return std::ranges::any_of(patterns, [&](const std::string& pattern) {
    return path == pattern || fnmatch(pattern.c_str(), path.c_str(), FNM_PERIOD) == 0;
  });
}

}  // namespace

std::vector<Mistake> Builder::Run() {
  // The destructor asks the thread to stop and joins it, so the watch covers the checks as well
  // and ends when Run throws.
  const std::jthread watch([this](const std::stop_token& done) { WatchSteps(done); });
  Content::SetFolder(mSettings.Out);  // checks read what was made as the game does
  ClaimFolder();
  ReadRecords();
  FindWork();
  // Plain kinds come first, then those that pack built files, then the last ones. InParallel
  // returns when its threads are done, so a round finds the files of the rounds before it
  // complete, and Finish finds all items of its kind made.
  const auto roundOf = [](const Kind& kind) { return kind.IsLast() ? 2 : kind.PacksBuiltFiles() ? 1 : 0; };
  for (const int round : {0, 1, 2}) {
    InParallel(mItems.size(), [&](size_t i) {
      const auto& [work, item] = mItems[i];
      if (roundOf(*work->Maker) != round) return;
      Make(*work, *item);
      ShowProgress();
    });
    InParallel(mWork.size(), [&](size_t i) {
      if (roundOf(*mWork[i].Maker) == round) Finish(mWork[i]);
    });
  }
  // This has to come before the deleting and the new records: after a failure the old records and
  // the list of what was begun stay, and the next build goes on from them.
  if (mHasFailed) throw std::runtime_error(mFailure);
  // Only now does mWriters know what this build has made or taken over. Any earlier, files still
  // in use would be deleted.
  DeleteOld();
  WriteRecords();
  // Checks run in every build, also for items that were taken over. Their mistakes come after the
  // records are written and therefore don't make an item count as out of date.
  InParallel(mItems.size(), [this](size_t i) {
    const auto& [work, item] = mItems[i];
    if (IsWanted(*item) && FileExists(SourcePath(item->Path())))
      Guard(*item, [&] { work->Maker->Check(*item); });
  });
  ReportUnread();
  ResolveNames();

  for (const Item* item : AllItems()) std::ranges::copy(item->mMistakes, std::back_inserter(mMistakes));
  const auto place = [](const Mistake& mistake) {
    return std::tie(mistake.File, mistake.Line, mistake.Text);
  };
  // Threads add their mistakes in any order. Sorting makes the result the same each time and
  // brings equal ones together, which unique needs.
  std::ranges::sort(mMistakes, {}, place);
  const auto same = std::ranges::unique(mMistakes, {}, place);
  mMistakes.erase(same.begin(), same.end());
  return mMistakes;
}

void Builder::FindWork() {
  mSources = ListFiles(mSettings.Source, true);
  std::erase_if(mSources, [](const std::string& path) {  // editors keep such files, too
    return path.ends_with('~') || ("/" + path).find("/.") != std::string::npos;
  });
  // A folder in the place of a file is one that can't be read.
  Strings files = mSources;
  // Such folders go into files but not into mSources: a kind picks them up by its pattern and Make
  // reports them, while ReportUnread doesn't name them a second time.
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(mSettings.Source))
    if (entry.is_directory() && entry.path().has_extension())
      files.push_back(entry.path().lexically_relative(mSettings.Source));
  for (const std::unique_ptr<Kind>& kind : Kind::All()) {
    Work& work = mWork.emplace_back(Work{kind.get(), {}, {}, Item(*this, kind->Name(), kind->Name())});
    for (const std::string& pattern : kind->Sources()) {
      // A pattern that begins with "../" leads out of the source folder. Its folder is listed
      // separately and put in front of the names again, so the item's path still starts at the
      // source folder.
      const bool isCode = pattern.starts_with("../");
      const std::string folder = isCode ? pattern.substr(0, pattern.rfind('/') + 1) : "";
      for (const std::string& path : isCode ? ListFiles(SourcePath(folder), true) : files)
        if (MatchesAny(folder + path, {pattern}))
          work.Items.push_back(Item(*this, kind->Name(), folder + path));
    }
    // Needed files count only where the kind has something to do, so that a small folder isn't
    // blamed for lacking them. One that is missing becomes an item all the same, and Make then
    // reports it.
    if (!work.Items.empty())
      for (const std::string& path : kind->Needed())
        if (!FindBy(work.Items, &Item::mPath, path)) work.Items.push_back(Item(*this, kind->Name(), path));
    DigestCode(work);
  }
  // The pointers are taken when mWork and the lists in it are complete; a vector that grows moves
  // its elements and would leave them dangling. Nothing may be added to either after this.
  for (Work& work : mWork)
    for (Item& item : work.Items) mItems.emplace_back(&work, &item);
  // A pattern with a slip in it would otherwise look like a build in which all went well.
  for (const std::string& pattern : mSettings.Only)
    if (std::ranges::none_of(mItems,
                             [&](const auto& each) { return MatchesAny(each.second->Path(), {pattern}); }))
      throw std::runtime_error("no file fits " + pattern);
  // The longest files take the longest: begun last, they would be what everybody waits for.
  std::unordered_map<const Item*, uintmax_t> sizes;
  std::error_code unread;
  // With an error code, a missing file doesn't throw: its size becomes the largest number there
  // is, and the item merely comes first.
  for (const auto& [work, item] : mItems) sizes[item] = fs::file_size(SourcePath(item->Path()), unread);
  std::ranges::stable_sort(mItems, std::greater(), [&](const auto& each) { return sizes[each.second]; });
}

// Code that has moved away from its pattern could change without anything being made anew.
void Builder::DigestCode(Work& work) {
  const Strings patterns = work.Maker->Code();
  // The code stays empty, which tells Make to do wanted items of this kind every time.
  if (patterns.empty()) return;
  std::set<std::string> files;
  for (const std::string& pattern : patterns) {
    const std::string folder = pattern.substr(0, pattern.rfind('/')) + "/";
    Strings names = ListFiles(SourcePath("../" + folder), true);
    std::erase_if(names, [&](const std::string& name) { return !MatchesAny(folder + name, {pattern}); });
    for (const std::string& name : names) files.insert(folder + name);
    // Only the first folder of the pattern is looked for: for "tools/content/bundles.cpp" that is
    // "tools". Where the content lies apart from the code, a pattern without files is no mistake.
    const bool hasCodeAtHand = FolderExists(SourcePath("../" + pattern.substr(0, pattern.find('/'))));
    if (names.empty() && hasCodeAtHand && !work.Items.empty())
      mMistakes.push_back(
          {work.Maker->Name(), 0, "its code is said to be " + pattern + ", which is no file"});
  }
  Digest digest(DigestKind::Sha1);
  // The names count as well as the texts, so renaming a file makes the kind anew, and so does a
  // change in what WithIncluded adds. The set is sorted, which keeps the order of the folder
  // listing out of the digest.
  for (const std::string& file : mCode.WithIncluded(files)) digest.Add(file + "\n" + mCode.Text(file));
  work.Code = ToHex(digest.Finish());
}

// The kind stands in front because two kinds may read the same file. The same key is used in the
// records and in the list of what was begun.
std::string Builder::RecordName(const Work& work, const Item& item) {
  return work.Maker->Name() + ":" + item.Path();
}

// Signs the files as they are now, going by the inputs listed in item.mMade. That list must be
// filled first, from the record in TakeOver or by the maker in Make. A missing file adds its name
// without a size, so its coming or going changes the result.
std::string Builder::Sign(const Work& work, const Item& item) const {
  Digest digest(DigestKind::Sha1);
  digest.Add(work.Code);
  const auto add = [&](const std::string& name, const std::string& path) {
    const std::optional<std::string> text = ReadFile(path);
    digest.Add("\n" + name + (text ? "\n" + std::to_string(text->size()) + "\n" : ""));
    if (text) digest.Add(*text);
  };
  for (const std::string& input : item.mMade.Inputs) add(input, SourcePath(input));
  for (const std::string& input : item.mMade.BuiltInputs) add(input, OutPath(input));
  // What is packed together also depends on the signature of each item, so one changed item is
  // enough to have it packed again.
  if (&item == &work.All)
    for (const Item& each : work.Items) digest.Add(each.Path() + each.mMade.Signature);
  return ToHex(digest.Finish());
}

bool Builder::IsWanted(const Item& item) const {
  return mSettings.Only.empty() || MatchesAny(item.Path(), mSettings.Only);
}

bool Builder::TakeOver(const Work& work, Item& item, bool hasToMatch) {
  const auto record = mRecords.find(RecordName(work, item));
  if (record == mRecords.end()) return false;
  // Sign reads the inputs from here, so the record goes in before the comparison and is taken out
  // again if it doesn't hold. An output that somebody has deleted also counts as a miss.
  item.mMade = record->second;
  const Strings& outputs = item.mMade.Outputs;
  const bool isThere =
      std::ranges::all_of(outputs, [this](const std::string& path) { return FileExists(OutPath(path)); });
  if (!isThere || (hasToMatch && item.mMade.Signature != Sign(work, item))) {
    item.mMade = {};
    return false;
  }
  const std::lock_guard lock(mMutex);
  for (const std::string& path : outputs) mWriters.emplace(path, item.Path());
  return true;
}

void Builder::Make(const Work& work, Item& item) {
  const bool isWanted = IsWanted(item);
  // A wanted item has to match its signature. One left out by the patterns keeps its earlier
  // result even if that is out of date, and is made only when there is none.
  if ((!work.Code.empty() || !isWanted) && TakeOver(work, item, isWanted)) return;
  item.mChanged = true;
  if (!work.Code.empty()) NoteBegun(work, item);
  if (FileExists(SourcePath(item.Path())))
    Guard(item, [&] { work.Maker->Make(item); });
  else
    item.Mistake(0, FolderExists(SourcePath(item.Path())) ? "this is a folder, where a file belongs"
                                                          : "the game needs this file");
  // This has to follow the maker, which finds out what the inputs are while it reads them.
  item.mMade.Signature = Sign(work, item);
}

// The game goes on with what was made before somebody broke the file, and nobody who names something in it has to hear
// of that.
void Builder::KeepBefore(const Work& work, Item& item) {
  const auto before = mRecords.find(RecordName(work, item));
  if (before == mRecords.end()) return;
  // A broken file may have stopped the maker before it read everything. Without the earlier
  // inputs, ReportUnread would complain about files that are in use.
  for (const std::string& input : before->second.Inputs) AddOnce(item.mMade.Inputs, input);
  const std::lock_guard lock(mMutex);
  // A path that already has a writer stays with that one. Being entered in mWriters also saves the
  // old file from DeleteOld.
  for (const std::string& path : before->second.Outputs)
    if (FileExists(OutPath(path)) && mWriters.emplace(path, item.Path()).second)
      item.mMade.Outputs.push_back(path);
  std::vector<NamedThing>& defined = item.mMade.Defined;
  for (NamedThing thing : before->second.Defined) {
    thing.IsOnly = false;  // by now another file may have the name
    if (std::ranges::none_of(defined, [&](const NamedThing& known) {
          return known.What == thing.What && known.Name == thing.Name;
        }))
      defined.push_back(std::move(thing));
  }
}

void Builder::Finish(Work& work) {
  // This comes first because it puts the earlier files back among the outputs, and the choice of
  // paths below looks for them there.
  for (Item& item : work.Items)
    if (!item.mMistakes.empty()) KeepBefore(work, item);
  const bool isChanged = std::ranges::any_of(work.Items, [](const Item& item) { return item.mChanged; });
  if (!isChanged && TakeOver(work, work.All, true)) return;
  Strings paths;
  // A faulty item still takes part if what was kept for it in an earlier build is there; otherwise
  // it is left out.
  for (const Item& item : work.Items)
    if (!item.IsFaulty() || IsAmong(item.mKeptFolder + item.Path(), item.mMade.Outputs))
      paths.push_back(item.Path());
  NoteBegun(work, work.All);
  Guard(work.All, [&] { work.Maker->Finish(work.All, paths); });
  if (paths.size() < work.Items.size() || !work.All.mMistakes.empty()) KeepBefore(work, work.All);
  work.All.mMade.Signature = Sign(work, work.All);
}

void Builder::Guard(Item& item, const std::function<void()>& action) {
  {
    // The lock ends with this block. Held during the action, it would let one item run at a time,
    // and WriteBuilt, which takes it too, would wait for ever.
    const std::lock_guard lock(mMutex);
    mSteps[&item] = Clock::now();
  }
  try {
    action();
  } catch (const Mistake& mistake) {
    item.Mistake(mistake);
  } catch (const JsonError& error) {
    item.Mistake(error.Line(), error.what());
  } catch (const std::exception& error) {
    item.Mistake(0, error.what());
  }
  const std::lock_guard lock(mMutex);
  mSteps.erase(&item);
}

// Neither a drawing nor a calculation can be stopped from outside: one that would go on for ever ends the whole build.
void Builder::WatchSteps(const std::stop_token& done) {
  std::condition_variable_any ended;
  std::unique_lock lock(mMutex);
  // Nobody notifies this condition: the wait ends after a second or when a stop is requested. The
  // mutex is free while it waits and held while the steps are looked through.
  while (!ended.wait_for(lock, done, std::chrono::seconds(1), [&] { return done.stop_requested(); }))
    for (const auto& [item, start] : mSteps)
      if (Clock::now() - start > mSettings.LongestStep) {
        std::fprintf(stderr, "%s\n", LineOf({item->Path(), 0, "it takes too long to make"}).c_str());
        // Unlike exit, this neither runs destructors nor joins threads, one of which would not
        // come back. The item stays in the list of what was begun.
        _exit(1);
      }
}

std::string Builder::LineOf(const Mistake& mistake) const {
  const std::string line = mistake.Line > 0 ? ":" + std::to_string(mistake.Line) : "";
  return fs::path(SourcePath(mistake.File)).lexically_normal().string() + line + ": " + mistake.Text;
}

std::vector<const Item*> Builder::AllItems() const {
  std::vector<const Item*> items;
  for (const Work& work : mWork) {
    items.push_back(&work.All);
    for (const Item& item : work.Items) items.push_back(&item);
  }
  return items;
}

// Each thread takes the next free index until none is left or a write has failed. The caller works
// too, so one thread means that none is started. The action must not throw, as that would end the
// program on a started thread.
void Builder::InParallel(size_t count, const std::function<void(size_t)>& action) const {
  std::atomic<size_t> next = 0;
  const auto run = [&] {
    for (size_t i = next++; i < count && !mHasFailed; i = next++) action(i);
  };
  // Declared last and so destroyed first: the threads are joined while next and run still exist.
  std::vector<std::jthread> threads;
  for (int i = 1; i < mSettings.Threads; ++i) threads.emplace_back(run);
  run();
}

void Builder::ShowProgress() {
  const std::lock_guard lock(mMutex);
  ++mDone;
  using namespace std::chrono;
  const auto passed = static_cast<size_t>(duration_cast<seconds>(steady_clock::now() - mStart).count());
  if (passed < 1 || !isatty(STDERR_FILENO)) return;
  // With 20 of 100 items done in 30 seconds, 30 * 80 / 20 = 120 seconds are left, shown as 2:00.
  // mDone has just been raised and can't be 0.
  const size_t left = passed * (mItems.size() - mDone) / mDone;
  std::fprintf(stderr, "\r\033[KMaking pictures and sounds: %zu%%, %zu:%02zu left%s",
               mDone * 100 / mItems.size(), left / 60, left % 60, mDone == mItems.size() ? "\r\033[K" : "");
}

// ---- What is known from one build to the next

// What other people keep in a folder stays as it is.
void Builder::ClaimFolder() const {
  const std::string& out = mSettings.Out;
  if (FolderExists(out) && !FolderExists(out + kKept) && !fs::is_empty(out))
    throw std::runtime_error(out + " holds other things: please move them, or name another folder");
  if (const FileResult made = MakeFolder(out + kKept); !made) throw std::runtime_error(made.Error());
  DeleteUnfinishedWrites(out);
}

void Builder::ReadRecords() {
  const auto linesOf = [this](const char* file) {
    return Split(ReadFile(mSettings.Out + file).value_or(""), "\n", true);
  };
  try {
    ReadAs(ReadJson(ReadFile(mSettings.Out + kRecords).value_or("{}")), mRecords);
  } catch (const JsonError&) {
    mRecords.clear();  // cut short by a crash: everything is made anew
  }
  // The outputs are collected before the begun items are struck out below. The other way round,
  // their files would be unknown and stay for ever if nothing made them again.
  for (const auto& [name, made] : mRecords) mOlder.insert(made.Outputs.begin(), made.Outputs.end());
  for (const std::string& path : linesOf(kWritten)) mOlder.insert(path);
  for (const std::string& name : linesOf(kBegun)) mRecords.erase(name);
}

void Builder::NoteBegun(const Work& work, const Item& item) const {
  AppendFile(mSettings.Out + kBegun, RecordName(work, item) + "\n");
}

void Builder::WriteBuilt(const std::string& path, std::string_view bytes) {
  const std::string target = OutPath(path);
  // A file with the same bytes isn't touched, so its time of change stays, too.
  if (const std::optional<std::string> old = ReadFile(target); old && *old == bytes) return;
  if (!mOlder.contains(path)) AppendFile(mSettings.Out + kWritten, path + "\n");
  if (fs::is_symlink(target)) DeleteFile(target);  // what it leads to is somebody else's
  const FileResult written = WriteFile(target, bytes);
  const std::lock_guard lock(mMutex);
  // Only the first failure is kept. The flag then stops InParallel from handing out more work, and
  // Run throws the message.
  if (!written && !mHasFailed.exchange(true)) mFailure = written.Error();
}

void Builder::WriteRecords() const {
  JsonDict records;
  const auto add = [&](const Work& work, const Item& item) {
    Item::Made made = item.mMade;
    // An empty signature equals no digest. The outputs stay in the record, so that KeepBefore and
    // DeleteOld still know them.
    if (!item.mMistakes.empty()) made.Signature.clear();  // they must come up again next time
    records.Set(RecordName(work, item), WriteRecord(made));
  };
  for (const Work& work : mWork) {
    add(work, work.All);
    for (const Item& item : work.Items) add(work, item);
  }
  const std::string text = records.ToString();
  for (const auto& [path, bytes] :
       {std::pair(OutPath(Content::kBuild), ToHex(Sha1(text))), std::pair(mSettings.Out + kRecords, text)})
    if (const FileResult result = WriteFile(path, bytes); !result) throw std::runtime_error(result.Error());
  // The lists may go only when the new records are on the disk; until then they are what tells the
  // next build about an interrupted one.
  DeleteFile(mSettings.Out + kBegun);
  DeleteFile(mSettings.Out + kWritten);
}

void Builder::DeleteOld() const {
  for (const std::string& path : mOlder)
    if (!mWriters.contains(path) && IsWithin(path)) DeleteFile(OutPath(path));
}

// Records may be damaged, and a folder may have been replaced by a link to another one.
bool Builder::IsWithin(const std::string& path) const {
  // Links are resolved in the folder but not in the file's own name, so a link is judged by where
  // it lies. The comparison goes by parts of the path: "/a/out2" is not within "/a/out". The weak
  // form allows for folders that no longer exist.
  const fs::path out = fs::canonical(mSettings.Out),
                 folder = fs::weakly_canonical(fs::path(OutPath(path)).parent_path());
  return std::ranges::mismatch(out, folder).in1 == out.end();
}

// ---- What concerns several files

void Builder::ReportUnread() {
  std::set<std::string> read;
  for (const Item* item : AllItems()) {
    read.insert(item->Path());
    read.insert(item->mMade.Inputs.begin(), item->mMade.Inputs.end());
  }
  for (const std::string& path : mSources)
    if (!read.contains(path) && !path.ends_with(".md"))
      mMistakes.push_back({path, 0, "no kind of content reads this file"});
}

void Builder::ResolveNames() {
  const std::vector<const Item*> items = AllItems();
  std::map<std::pair<std::string, std::string>, std::pair<const Item*, const NamedThing*>> defined;
  std::set<std::string> whats;  // where nothing of a sort is defined, nobody makes it yet
  const auto report = [this](const Item* item, const NamedThing& thing, const std::string& start,
                             const std::string& end) {
    mMistakes.push_back({item->Path(), thing.Line, start + thing.What + " \"" + thing.Name + "\"" + end});
  };
  // All definitions are gathered before any need is looked up, so the order of the kinds doesn't
  // matter. Of several with one name the first stays, and a second is a mistake only if both claim
  // to be the only one.
  for (const Item* item : items)
    for (const NamedThing& thing : item->mMade.Defined) {
      whats.insert(thing.What);
      const auto [known, isNew] = defined.try_emplace({thing.What, thing.Name}, item, &thing);
      const auto& [first, same] = known->second;
      if (!isNew && thing.IsOnly && same->IsOnly)
        report(item, thing, "the ",
               " exists already: " + first->Path() + (same->Line ? ":" + std::to_string(same->Line) : ""));
    }
  for (const Item* item : items)
    for (const NamedThing& thing : item->mMade.Needed) {
      const auto known = defined.find({thing.What, thing.Name});
      if (known == defined.end()) {
        if (whats.contains(thing.What)) report(item, thing, "there is no ", "");
      } else if (const int wanted = known->second.second->Values;
                 thing.Values >= 0 && thing.Values < wanted) {
        report(item, thing, "the ", Format(" takes {0} values, and gets {1}", wanted, thing.Values));
      }
    }
}
