// An SVG drawing on its way to pixels: its blanks filled, the shared style put in, and drawn.
#pragma once

#include <map>
#include <string>

#include "content/kind.h"
#include "engine/draw/pictures/image.h"

class Drawing {
 public:
  using Values = std::map<std::string, std::string>;

  // Puts the values in the place of {their names}. What is wrong with the file is thrown as a Mistake.
  Drawing(std::string file, std::string_view text, std::string style, const Values& values);

  // In the game's pixels.
  int Width() const { return mWidth; }
  int Height() const { return mHeight; }

  // It refers to "url(#Ornage)" or class="headnig", and nothing has that name; two things have the same; or an element is
  // called <rekt>, which would draw nothing.
  std::vector<Mistake> FindWrongNames() const;
  Image Draw(float scale) const;

 private:
  int ReadSize(std::string_view key) const;

  std::string mFile, mText, mStyle;
  size_t mInside = 0;  // behind the opening <svg ...>
  int mWidth = 0, mHeight = 0;
};
