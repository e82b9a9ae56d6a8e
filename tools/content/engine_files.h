// Kinds whose files the game reads as they are written, and which are checked by reading them as the game
// does.
#pragma once

#include <functional>

#include "content/kind.h"
#include "engine/object/asset.h"

// While files are made, some that a class loads for itself aren't there yet: complaints of that are no mistakes.
void AskEngine(const std::function<void()>& question);
// What the engine has to complain about, such as "materials/Paint.json:4: there is no shader Pant", becomes mistakes.
void CheckWithEngine(Item& item, const std::function<void()>& check);

template <class T>
class AssetFileKind : public Kind {
 public:
  void Make(Item& item) override {
    item.Write(item.Path(), item.Text());
    item.Define(Assets::KindName(KeyOf<T>()), item.Name());
  }
  void Check(Item& item) override {
    CheckWithEngine(item, [&] { Assets::Load<T>(item.Name()); });
  }
};
