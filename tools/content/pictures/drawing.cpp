#include "content/pictures/drawing.h"

#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <set>

#include "engine/base/file.h"
#include "engine/base/text.h"

namespace {

struct Found {
  std::string Name;
  size_t Position;
};

// Each name that stands between one of the openings and the character that ends it.
std::vector<Found> FindAll(std::string_view text, std::initializer_list<std::string_view> openings) {
  std::vector<Found> found;
  for (const std::string_view opening : openings)
    for (size_t at = text.find(opening); at != text.npos; at = text.find(opening, at + 1)) {
      const size_t start = at + opening.size(), end = text.find_first_of("\")", start);
      if (end != text.npos) found.push_back({std::string(text.substr(start, end - start)), start});
    }
  return found;
}

// Of SVG, as far as rsvg-convert draws them.
constexpr std::string_view kElements =
    " svg g defs use symbol switch style title desc metadata a path rect circle ellipse line polyline "
    "polygon text tspan tref image clipPath mask pattern marker linearGradient radialGradient stop "
    "filter feBlend feColorMatrix feComponentTransfer feComposite feConvolveMatrix feDiffuseLighting "
    "feDisplacementMap feDistantLight feDropShadow feFlood feFuncA feFuncB feFuncG feFuncR "
    "feGaussianBlur feImage feMerge feMergeNode feMorphology feOffset fePointLight feSpecularLighting "
    "feSpotLight feTile feTurbulence ";

// Each element, without those in comments.
std::vector<Found> FindElements(std::string_view text) {
  std::vector<Found> found;
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    if (text.substr(at).starts_with("<!--")) at = std::min(text.find("-->", at), text.size());
    const size_t end = std::min(text.find_first_of(" \n\t/>", at + 1), text.size());
    if (at + 1 < end && std::isalpha(static_cast<unsigned char>(text[at + 1])))
      found.push_back({std::string(text.substr(at + 1, end - at - 1)), at});
  }
  return found;
}

// A file that goes with the object.
class TemporaryFile {
 public:
  explicit TemporaryFile(std::string_view content) {
    const int file = mkstemp(mPath.data());
    if (file < 0) throw std::runtime_error("can't make a temporary file");
    close(file);
    if (!content.empty()) WriteFile(mPath, content);
  }
  ~TemporaryFile() { unlink(mPath.c_str()); }
  TemporaryFile(const TemporaryFile&) = delete;
  TemporaryFile& operator=(const TemporaryFile&) = delete;
  const std::string& Path() const { return mPath; }

 private:
  std::string mPath = "/tmp/vexa-drawing-XXXXXX";
};

}  // namespace

Drawing::Drawing(std::string file, std::string_view text, std::string style, const Values& values)
    : mFile(std::move(file)), mText(text), mStyle(std::move(style)) {
  for (const auto& [name, value] : values) mText = Replace(mText, "{" + name + "}", value);
  const size_t start = mText.find("<svg");
  mInside = start == mText.npos ? mText.npos : mText.find('>', start);
  if (mInside == mText.npos) throw Mistake{mFile, 1, "this is no SVG drawing"};
  ++mInside;
  mWidth = ReadSize("width");
  mHeight = ReadSize("height");
  std::ranges::replace(mStyle, '\n', ' ');  // so that lines still count as they are written
}

int Drawing::ReadSize(std::string_view key) const {
  const std::string_view opening = std::string_view(mText).substr(0, mInside);
  const size_t at = opening.find(" " + std::string(key) + "=\"");
  const size_t value = at + key.size() + 3;
  const std::optional<int> size =
      at == opening.npos ? std::nullopt : ParseInt(opening.substr(value, opening.find('"', value) - value));
  if (!size || *size <= 0 || *size > 4096)
    throw Mistake{mFile, LineAt(mText, mInside), "<svg> needs a " + std::string(key) + " in whole pixels"};
  return *size;
}

std::vector<Mistake> Drawing::FindWrongNames() const {
  std::set<std::string> ids;
  std::vector<Mistake> mistakes;
  for (const Found& id : FindAll(mStyle, {" id=\""})) ids.insert(id.Name);
  for (const Found& id : FindAll(mText, {" id=\""}))
    if (!ids.insert(id.Name).second)
      mistakes.push_back({mFile, LineAt(mText, id.Position), "the id \"" + id.Name + "\" is taken already"});
  for (const Found& use : FindAll(mText, {"url(#", "href=\"#"}))
    if (!ids.contains(use.Name))
      mistakes.push_back({mFile, LineAt(mText, use.Position), "nothing has the id \"" + use.Name + "\""});
  for (const Found& use : FindAll(mText, {" class=\""}))
    for (const std::string& name : Split(use.Name, " ", true))
      if ((mStyle + mText).find("." + name + " ") == std::string::npos)
        mistakes.push_back({mFile, LineAt(mText, use.Position), "there is no class \"" + name + "\""});
  for (const Found& element : FindElements(mText))
    if (kElements.find(" " + element.Name + " ") == kElements.npos &&
        element.Name.find(':') == std::string::npos)
      mistakes.push_back(
          {mFile, LineAt(mText, element.Position), "there is no element <" + element.Name + ">"});
  return mistakes;
}

Image Drawing::Draw(float scale) const {
  const TemporaryFile svg(mText.substr(0, mInside) + mStyle + mText.substr(mInside));
  const TemporaryFile png(""), errors("");
  const int width = static_cast<int>(std::lround(static_cast<float>(mWidth) * scale));
  const int height = static_cast<int>(std::lround(static_cast<float>(mHeight) * scale));
  const std::string command =
      Format("timeout 60 rsvg-convert --width {0} --height {1} --output {2} {3} 2>{4}", width, height,
             png.Path(), svg.Path(), errors.Path());
  const int result = std::system(command.c_str());
  std::optional<Image> image;
  if (result == 0) image = Image::Decode(ReadFile(png.Path()).value_or(""));
  if (image) return *std::move(image);
  if (WEXITSTATUS(result) == 124) throw Mistake{mFile, 0, "it takes more than a minute to draw"};

  // "... on line 3 column 7 of data: what is wrong", and the path of our temporary file before it
  const std::string text = ReadFile(errors.Path()).value_or("");
  const size_t line = text.find("on line "), reason = text.find("of data: ");
  throw Mistake{mFile, line == text.npos ? 0 : std::atoi(text.c_str() + line + 8),
                reason == text.npos ? "rsvg-convert can't draw it: " + std::string(Trim(text))
                                    : std::string(Trim(std::string_view(text).substr(reason + 9)))};
}
