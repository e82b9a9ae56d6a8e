// A kind of content: which source files it reads, what it makes of them and what it checks. Each kind is one
// file in this folder, and adding the file is all that it takes:
//
//   // Bodies of cars.
//   class CarKind : public Kind {
//     std::string Name() const override { return "cars"; }
//     Strings Sources() const override { return {"cars/*.json"}; }
//     Strings Code() const override { return {"tools/content/cars.cpp"}; }
//     void Make(Item& item) override {
//       const JsonValue car = item.Json();
//       ...
//       if (wheelbase <= 0) item.Mistake(value.Line(), "a car needs a wheelbase");
//       item.Need("texture", paint, value.Line());  // it is a mistake when nothing defines it
//       item.Write("cars/" + item.Name() + ".mesh", bytes);
//     }
//   };
//   static const AddKind<CarKind> kCars;
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json_record.h"

class Builder;
using Strings = std::vector<std::string>;

// By this, one file refers to another: "texture" "Icons/Play", "text" "TEXT_OK", "sound", "template",
// "material"...
struct NamedThing {
  std::string What, Name;
  int Line = 0;
  int Values = -1;     // of a text: how many it takes, or is given; -1 when that doesn't matter
  bool IsOnly = true;  // no other thing of the sort may have this name
  RECORD(What, Name, Line, Values, IsOnly)
};

// May be thrown.
struct Mistake {
  std::string File;  // from the top of the content folder
  int Line = 0;      // 0 when it concerns the whole file
  std::string Text;
};

int LineAt(std::string_view text, size_t position);
// One source file on its way into the game.
class Item {
 public:
  // From the top of the content folder: "cars/Sport/Falcon.json".
  const std::string& Path() const { return mPath; }
  std::string Name() const { return NameOf(mPath); }
  static std::string NameOf(
      const std::string& path);  // without the first folder and the ending: "Sport/Falcon"

  std::string Text();
  JsonValue Json() { return Json(mPath); }
  // Another source file that this one is made from, too: when it changes, this one is made again.
  std::string Read(const std::string& path);
  JsonValue Json(const std::string& path);  // comments are allowed; malformed text ends the making
  bool Exists(const std::string& path);

  void Write(const std::string& path, std::string_view bytes);  // a file of the built content
  // What others have built; only for kinds that pack it. When what was read changes, this one is made again.
  Strings FindBuilt(const std::string& pattern) const;
  std::string ReadBuilt(const std::string& path);
  // Whether a file of that kind has mistakes, so that what was made of all of them is incomplete. Only for Finish, and
  // for kinds that pack.
  bool IsAnyFaulty(std::string_view kind) const;
  void Keep(std::string_view bytes);  // only for Finish, which finds it with Kept
  std::string Kept(const std::string& path);

  void Mistake(int line, std::string text);
  void Mistake(::Mistake mistake) { mMistakes.push_back(std::move(mistake)); }  // in another file
  // For reading records: what is wrong with them becomes mistakes of this file, or of another one.
  JsonProblems Problems(const std::string& file = {});
  // Ends the making when there were mistakes: what follows from them would only mislead.
  void StopIfFaulty() const {
    if (!mMistakes.empty()) throw mMistakes.back();
  }
  // What other files may refer to by this name, and what this one refers to.
  void Define(NamedThing thing) { mMade.Defined.push_back(std::move(thing)); }
  void Define(std::string what, std::string name, int line = 0) {
    Define({std::move(what), std::move(name), line});
  }
  void Need(NamedThing thing) { mMade.Needed.push_back(std::move(thing)); }
  void Need(std::string what, std::string name, int line = 0) {
    Need({std::move(what), std::move(name), line});
  }
  // What the texts in it name by their type, such as TextId, also within lists and records. An empty one names nothing.
  void NeedNamed(const JsonValue& value, const FieldType& type);

 private:
  friend class Builder;
  struct Made {
    std::string Signature;  // of all that it was made from
    Strings Inputs, BuiltInputs, Outputs;
    std::vector<NamedThing> Defined, Needed;
    RECORD(Signature, Inputs, BuiltInputs, Outputs, Defined, Needed)
  };
  Item(Builder& builder, const std::string& kind, std::string path)
      : mBuilder(builder), mKeptFolder(".kept/" + kind + "/"), mPath(std::move(path)) {}

  bool IsFaulty() const;

  Builder& mBuilder;
  std::string mKeptFolder;  // several kinds may read one file
  std::string mPath;
  Made mMade;
  std::vector<::Mistake> mMistakes;
  bool mChanged = false;
};

// What Make, Finish and Check throw is a mistake of the file. They run for several files at once, on several
// threads.
class Kind {
 public:
  virtual ~Kind() = default;

  virtual std::string Name() const = 0;
  // Patterns from the top of the content folder: "cars/*.json". "*" stands for folders, too. Those that begin
  // with "../src/" are for what the code says about content.
  virtual Strings Sources() const = 0;
  // The code that makes it, as patterns from the top of the tree; what that includes is found by itself (code_files.h).
  // What the same code has made of the same files is not made again. Without patterns it always is, which is right for
  // what takes no time.
  virtual Strings Code() const { return {}; }

  // Files without which the game can't do, where there are any of the kind.
  virtual Strings Needed() const { return {}; }

  // It packs what other kinds have built, and is made after them.
  virtual bool PacksBuiltFiles() const { return false; }
  // After those that pack, too.
  virtual bool IsLast() const { return false; }

  virtual void Make(Item& item) {}
  // For what is packed together: once all files of the kind are made, when any of them changed, or anything
  // else that `all` has read. `all` is no file.
  virtual void Finish(Item& all, const Strings& paths) {}
  // At every build, after everything is made.
  virtual void Check(Item& item) {}

  static std::vector<std::unique_ptr<Kind>>& All();
};

template <class T>
struct AddKind {
  AddKind() { Kind::All().push_back(std::make_unique<T>()); }
};
