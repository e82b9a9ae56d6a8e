/*
 * Builds a font from a JSON list of face names and decides which face draws which character. Faces
 * are asked in order, with the signs at index 0 and the main letters at index 1, and the first
 * that has the character wins. Split cuts a text into runs by that choice, ready to be shaped face
 * by face.
 */
#include "engine/kit/font.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/kit/font_face.h"
#include "engine/object/content.h"

namespace {

std::shared_ptr<Resource> LoadFont(const std::string& path) {
  const std::string file = "fonts/" + path + ".json";
  if (!Content::Exists(file)) return nullptr;
  std::vector<std::string> faces;
  const JsonDictPtr font = Content::ReadObject(file);
  // A font without a readable list is still made, and then has the signs alone.
  if (font && !font->TryGetValue("faces", faces)) LogError("{0}:1: a font needs \"faces\"", file);
  return std::make_shared<Font>(faces);
}
ASSET_KIND(Font, "font", LoadFont)

// What changes nothing by itself and is drawn by whichever face draws the text around it.
bool IsNeutral(char32_t character) {
  return character <= U' ' || character == U'\u00A0' || character == U'\u202F' || character == U'\u2009';
}

}  // namespace

Font::Font(const std::vector<std::string>& faces) {
  for (const std::string& name : faces)
    if (const FontFace* face = FontFace::Load(name)) mFaces.push_back(face);
  // The signs take their style from the first face that loaded. Since they are put in even when
  // none did, mFaces is not empty, which CapHeight and Split depend on.
  mFaces.insert(mFaces.begin(), FontFace::Signs(mFaces.empty() ? nullptr : mFaces.front()));
}

const Asset<Font>& Font::Default() {
  static const Asset<Font> font = [] {
    Asset<Font> loaded = Load("Text");
    if (!loaded) LogError("there is no font \"Text\"");
    return loaded ? loaded : Asset<Font>(std::make_shared<Font>(std::vector<std::string>()));
  }();
  return font;
}

const FontFace* Font::FaceOf(char32_t character) const {
  for (const FontFace* face : mFaces)
    if (face->Find(character)) return face;
  return nullptr;
}

bool Font::CanDraw(char32_t character) const {
  return IsNeutral(character) || FaceOf(character);
}

float Font::CapHeight() const {
  return mFaces.front()->CapHeight();
}

std::vector<Font::Run> Font::Split(std::string_view text) const {
  const FontFace* letters = mFaces.size() > 1 ? mFaces[1] : mFaces[0];
  std::vector<Run> runs;
  for (size_t position = 0; position < text.size();) {
    const size_t start = position;
    const char32_t character = NextCharacter(text, position);
    // Spaces go to the letters' face, so that words of one face stay in one run.
    const FontFace* face = IsNeutral(character) ? letters : FaceOf(character);
    if (!face) face = mFaces[0];  // draws a box
    // Characters lie one behind the other in the text, so a run grows by lengthening its view:
    // "a▲b" gives three runs, "a b" one.
    if (runs.empty() || runs.back().Face != face)
      runs.push_back({face, text.substr(start, position - start)});
    else
      runs.back().Text = {runs.back().Text.data(), runs.back().Text.size() + position - start};
  }
  return runs;
}
