/*
 * Turns the text of an SVG into an image in two steps. The constructor fills the blanks and finds
 * the size and the place behind the opening tag; after that nothing in the object changes, and it
 * can be checked for wrong names or drawn at several scales. The check searches the text itself,
 * without a parser. Only drawing puts the style into the text, and has librsvg paint it on a cairo
 * surface, whose pixels are then converted to the image's order and form.
 */
#include "content/pictures/drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <set>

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
      // The position is that of the name, behind the opening, and serves to find its line. In
      // "url(#Paint)" the name is "Paint". Results come opening by opening, not in the order of
      // the text.
      const size_t start = at + opening.size(), end = text.find_first_of("\")", start);
      if (end != text.npos) found.push_back({std::string(text.substr(start, end - start)), start});
    }
  return found;
}

// Of SVG, as far as the library draws them.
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
    // Goes on from the end of the comment, so that elements within it aren't seen. One that never
    // ends takes the rest of the text.
    if (text.substr(at).starts_with("<!--")) at = std::min(text.find("-->", at), text.size());
    const size_t end = std::min(text.find_first_of(" \n\t/>", at + 1), text.size());
    // Only a letter begins an element's name: closing tags, "<?xml" and "<!DOCTYPE" are passed
    // over.
    if (at + 1 < end && std::isalpha(static_cast<unsigned char>(text[at + 1])))
      found.push_back({std::string(text.substr(at + 1, end - at - 1)), at});
  }
  return found;
}

// Makes a C function that frees something into a deleter for unique_ptr, which doesn't call it for
// null.
template <auto Free>
struct Freed {
  void operator()(auto* thing) const { Free(thing); }
};

// What is stored isn't multiplied by its opacity.
Image ReadSurface(cairo_surface_t* surface) {
  // Cairo may hold back drawing until it is flushed, and the bytes are read directly below.
  cairo_surface_flush(surface);
  Image image(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
  for (int y = 0; y < image.Height; ++y) {
    const unsigned char* row = cairo_image_surface_get_data(surface) +
                               static_cast<ptrdiff_t>(y) * cairo_image_surface_get_stride(surface);
    // Cairo's first row is the top one, and it goes into the last row of the image.
    uint8_t* to = image.Pixel(0, image.Height - 1 - y);
    for (int x = 0; x < image.Width; ++x, row += 4, to += 4) {
      // Cairo keeps a pixel as one 32-bit number with alpha in the highest byte. Read as a number,
      // it gives the same shifts whatever the machine's byte order.
      uint32_t pixel;
      std::memcpy(&pixel, row, 4);
      const uint32_t alpha = pixel >> 24;
      // Shifts of 16, 8 and 0 take red, green and blue. Half of alpha is added to round: a stored
      // 64 with alpha 128 gives (64 * 255 + 64) / 128 = 128. Where alpha is 0 there is nothing to
      // divide by, and the colour becomes 0.
      for (int i = 0; i < 3; ++i)
        to[i] = static_cast<uint8_t>(alpha ? ((pixel >> (16 - 8 * i) & 255) * 255 + alpha / 2) / alpha : 0);
      to[3] = static_cast<uint8_t>(alpha);
    }
  }
  return image;
}

}  // namespace

Drawing::Drawing(std::string file, std::string_view text, std::string style, const Values& values)
    : mFile(std::move(file)), mText(text), mStyle(std::move(style)) {
  // Comes before anything is measured, so that the size may be a blank, too, and mInside fits the
  // final text.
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
  // The space in front keeps "stroke-width" from being taken for "width".
  const size_t at = opening.find(" " + std::string(key) + "=\"");
  // The 3 are the space, the equals sign and the quote. When nothing was found this number is
  // meaningless, and isn't used below.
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
  // Ids of the shared style come first, so a drawing that uses one of them again is told so. All
  // ids have to be gathered before the references are checked, as a reference may stand before
  // what it names.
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
  const std::string text = mText.substr(0, mInside) + mStyle + mText.substr(mInside);
  const int width = static_cast<int>(std::lround(static_cast<float>(mWidth) * scale));
  const int height = static_cast<int>(std::lround(static_cast<float>(mHeight) * scale));
  const std::unique_ptr<cairo_surface_t, Freed<cairo_surface_destroy>> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  const std::unique_ptr<cairo_t, Freed<cairo_destroy>> canvas(cairo_create(surface.get()));
  // Scales by the rounded size, so that the drawing fills the surface to its edges: a width of 33
  // at scale 0.5 gives 17 pixels and a factor of 17/33, not 0.5.
  cairo_scale(canvas.get(), static_cast<double>(width) / mWidth, static_cast<double>(height) / mHeight);

  GError* error = nullptr;
  const std::unique_ptr<RsvgHandle, Freed<g_object_unref>> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
  const RsvgRectangle all{0, 0, static_cast<double>(mWidth), static_cast<double>(mHeight)};
  // At 96 dots per inch, lengths in units such as mm or pt come out as CSS defines them against
  // pixels.
  if (drawing) rsvg_handle_set_dpi(drawing.get(), 96);
  // Whatever fails here goes on to the report below. When only cairo has failed, error is still
  // null, and the message there speaks of memory.
  if (drawing && rsvg_handle_render_document(drawing.get(), canvas.get(), &all, &error) &&
      cairo_status(canvas.get()) == CAIRO_STATUS_SUCCESS)
    return ReadSurface(surface.get());

  // "... on line 3 column 7 of data: what is wrong"
  const std::unique_ptr<GError, Freed<g_error_free>> freed(error);
  const std::string said = error ? error->message : "there is no memory for it";
  const size_t line = said.find("on line "), reason = said.find("of data: ");
  throw Mistake{mFile, line == said.npos ? 0 : std::atoi(said.c_str() + line + 8),
                reason == said.npos ? "it can't be drawn: " + said
                                    : std::string(Trim(std::string_view(said).substr(reason + 9)))};
}
