/*
 * Lets the engine's own loading code judge content and turns the errors that it logs into mistakes
 * of an item. It also declares the kinds whose files the engine reads as its own types.
 */
#include "content/engine_files.h"

#include <cstdlib>
#include <mutex>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/clips/clip.h"
#include "engine/draw/lens_flare.h"
#include "engine/draw/shading/material.h"

namespace {

// "file:line: what is wrong"; everything else is about the item.
Mistake FromLog(const Item& item, const std::string& text) {
  const size_t colon = text.find(':'), second = text.find(": ", colon + 1);
  const bool hasPlace = second != text.npos && text.find(' ') > second;
  if (!hasPlace) return {item.Path(), 0, text};
  return {text.substr(0, colon), std::atoi(text.c_str() + colon + 1), text.substr(second + 2)};
}

class ClipKind : public AssetFileKind<Clip> {
  std::string Name() const override { return "clips"; }
  Strings Sources() const override { return {"clips/*.json"}; }
};
const AddKind<ClipKind> kClips;

class MaterialKind : public AssetFileKind<Material> {
  std::string Name() const override { return "materials"; }
  Strings Sources() const override { return {"materials/*.json"}; }
};
const AddKind<MaterialKind> kMaterials;

class FlareKind : public AssetFileKind<Flare> {
  std::string Name() const override { return "flares"; }
  Strings Sources() const override { return {"flares/*.json"}; }
};
const AddKind<FlareKind> kFlares;

}  // namespace

// One at a time, since what is loaded by path is shared.
static std::vector<LogCapture::Line> RunAlone(const std::function<void()>& action) {
  // Shared by both functions below and not recursive: an action must not call either of them
  // again. The capture ends before the lock is released, so it holds no lines of the next action.
  static std::mutex mutex;
  const std::lock_guard lock(mutex);
  LogCapture log;
  action();
  return log.Lines();
}

void AskEngine(const std::function<void()>& question) {
  RunAlone(question);
}

void CheckWithEngine(Item& item, const std::function<void()>& check) {
  // Warnings and lesser lines are passed over.
  for (const LogCapture::Line& line : RunAlone(check))
    if (line.Level == LogLevel::Error) item.Mistake(FromLog(item, line.Text));
}
