// A typeface for texts, with what stands in for the characters that it lacks. content/fonts/Heading.json:
//
//   { "faces": ["RobotoCondensed-BoldItalic", "Symbola_hint"] }
//
// The game's own signs (cash, gold, respect points, up and down) belong to every font.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/asset.h"

class FontFace;

class Font : public Resource {
 public:
  explicit Font(const std::vector<std::string>& faces);
  static Asset<Font> Load(std::string_view path) { return Assets::Load<Font>(path); }
  static const Asset<Font>& Default();  // "Text"

  bool CanDraw(char32_t character) const;

  // A stretch of text that one face draws.
  struct Run {
    const FontFace* Face;
    std::string_view Text;
  };
  std::vector<Run> Split(std::string_view text) const;
  float CapHeight() const;  // of the first face, in ems

 private:
  const FontFace* FaceOf(char32_t character) const;  // null when no face has it

  std::vector<const FontFace*> mFaces;  // the signs come first
};
