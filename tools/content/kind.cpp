/*
 * Gives the code that makes content its access to files, and records what passes through it. Reads
 * are noted as inputs, writes as outputs and as claims in a table of writers that all items of a
 * builder share, and that table is used under the builder's mutex. Problems are either thrown,
 * which ends the making, or gathered in the item's list, so that several can be reported at once.
 * The list of kinds that the builder works through is here, too.
 */
#include "content/kind.h"

#include <fnmatch.h>

#include <algorithm>

#include "content/builder.h"
#include "engine/base/file.h"
#include "engine/base/lists.h"

// Kinds are added by static objects of other files, whose order of construction isn't fixed, so
// the list is made at the first call. It is never deleted, and can still be used while the program
// ends.
std::vector<std::unique_ptr<Kind>>& Kind::All() {
  static auto* kinds = new std::vector<std::unique_ptr<Kind>>;
  return *kinds;
}

int LineAt(std::string_view text, size_t position) {
  return position == text.npos ? 0 : 1 + static_cast<int>(std::ranges::count(text.substr(0, position), '\n'));
}

// For "cars/Sport/Falcon.json" start is 5 and dot is 17, which leaves 12 characters:
// "Sport/Falcon". The first dot after the last slash ends the name, so "a.b.json" becomes "a".
std::string Item::NameOf(const std::string& path) {
  const size_t start = path.find('/') + 1, folder = path.rfind('/') + 1;
  const size_t dot = path.find('.', folder);
  return path.substr(start, dot == std::string::npos ? dot : dot - start);
}

std::string Item::Text() {
  return Read(mPath);
}

std::string Item::Read(const std::string& path) {
  // Called for what it records, not for its answer: the path becomes an input even when reading it
  // fails.
  Exists(path);
  std::optional<std::string> text = ReadFile(mBuilder.SourcePath(path));
  if (!text) throw std::runtime_error("there is no file " + path);
  return *std::move(text);
}

JsonValue Item::Json(const std::string& path) {
  try {
    return ReadJson(Read(path), true);
  } catch (const JsonError& error) {
    // The :: is needed, as within Item the plain name means the method.
    throw ::Mistake{path, error.Line(), error.what()};
  }
}

bool Item::Exists(const std::string& path) {
  AddOnce(mMade.Inputs, path);
  return FileExists(mBuilder.SourcePath(path));
}

void Item::Write(const std::string& path, std::string_view bytes) {
  {
    // Only the claim is made under the lock; the bytes are written outside it, when no other item
    // can hold the same path. emplace keeps the first writer, whom the message names.
    const std::lock_guard lock(mBuilder.mMutex);
    const auto [writer, isFirst] = mBuilder.mWriters.emplace(path, mPath);
    if (!isFirst) throw std::runtime_error("makes the same " + path + " as " + writer->second);
  }
  mMade.Outputs.push_back(path);
  mBuilder.WriteBuilt(path, bytes);
}

Strings Item::FindBuilt(const std::string& pattern) const {
  const std::lock_guard lock(mBuilder.mMutex);
  Strings found;
  // Without FNM_PATHNAME "*" also matches slashes, and with FNM_PERIOD it matches no dot at the
  // start, which leaves out what Keep has put into ".kept/".
  for (const auto& [path, writer] : mBuilder.mWriters)
    if (fnmatch(pattern.c_str(), path.c_str(), FNM_PERIOD) == 0) found.push_back(path);
  return found;
}

std::string Item::ReadBuilt(const std::string& path) {
  mMade.BuiltInputs.push_back(path);
  return ReadFile(mBuilder.OutPath(path)).value_or(std::string());
}

// What a text of this type names, as NamedThing::What; null for one that is checked otherwise.
static const char* WhatIsNamed(std::string_view type) {
  constexpr std::pair<std::string_view, const char*> kNames[] = {
      {"TextId", "text"}, {"TemplatePath", "template"}, {"SoundName", "sound"}, {"ObjectName", "object"}};
  for (const auto& [name, what] : kNames)
    if (name == type) return what;
  return nullptr;
}

// Walks through the value and its type side by side. Keys that the record doesn't know are passed
// over here.
void Item::NeedNamed(const JsonValue& value, const FieldType& type) {
  if (const auto* text = value.As<std::string>()) {
    const char* what = type.Kind == FieldKind::Text ? WhatIsNamed(type.Names) : nullptr;
    if (what && !text->empty()) Need(what, *text, value.Line());
  } else if (const auto* list = value.As<JsonListPtr>(); list && type.Kind == FieldKind::List) {
    for (const JsonValue& each : (*list)->Values()) NeedNamed(each, type.Item());
  } else if (const auto* dict = value.As<JsonDictPtr>()) {
    for (const auto& [key, each] : (*dict)->Keys()) {
      const FieldInfo* field = type.Kind == FieldKind::Record ? type.Record().Find(key) : nullptr;
      if (field) NeedNamed(each, *field->Type);
      if (type.Kind == FieldKind::Map) NeedNamed(each, type.Item());
    }
  }
}

// One that isn't made now has no signature when it had mistakes.
bool Item::IsFaulty() const {
  return !mMistakes.empty() || mMade.Signature.empty();
}

bool Item::IsAnyFaulty(std::string_view kind) const {
  const auto work =
      std::ranges::find(mBuilder.mWork, kind, [](const auto& each) { return each.Maker->Name(); });
  return std::ranges::any_of(work->Items, &Item::IsFaulty);
}

void Item::Keep(std::string_view bytes) {
  Write(mKeptFolder + mPath, bytes);
}

std::string Item::Kept(const std::string& path) {
  return ReadFile(mBuilder.OutPath(mKeptFolder + path)).value_or(std::string());
}

JsonProblems Item::Problems(const std::string& file) {
  // The function holds a pointer to this item and must not outlive it; the file's name is copied.
  return [this, file = file.empty() ? mPath : file](const JsonProblem& problem) {
    const std::string field = problem.Field.empty() ? "" : problem.Field + ": ";
    Mistake({file, problem.Line, field + problem.Text});
  };
}

void Item::Mistake(int line, std::string text) {
  mMistakes.push_back({mPath, line, std::move(text)});
}
