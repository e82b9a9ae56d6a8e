/*
 * Reads the text of a shader into a ShaderSource: its settings, parameters and passes, and the
 * code for each half. Reader goes line by line, gives those that start with @ to Obey and adds the
 * others to the piece of code that is open, which @pass, @vertex and @fragment change. A mistake
 * in a directive is thrown as a Mistake, caught at its line and kept as a fault, and reading goes
 * on, so that one run finds many. Included files pass through the same Reader and carry on in the
 * section where they were asked for.
 */
#include "engine/draw/shading/shader_source.h"

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/base/lists.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/content.h"

namespace {

using Words = std::vector<std::string>;

// A word that starts with "//" ends the line: "cull off // both sides" gives "cull" and "off".
Words SplitWords(const std::string& line) {
  std::istringstream stream(line);
  Words words;
  for (std::string word; stream >> word && !word.starts_with("//");) words.push_back(word);
  return words;
}

template <class T>
struct Named {
  std::string_view Name;
  T Value;
};

constexpr Named<int> kQueues[] = {{"Background", DrawQueue::Background},
                                  {"Opaque", DrawQueue::Opaque},
                                  {"Cutout", DrawQueue::Cutout},
                                  {"Transparent", DrawQueue::Transparent},
                                  {"Overlay", DrawQueue::Overlay}};
constexpr Named<Blend> kBlends[] = {{"off", Blend::Off},       {"alpha", Blend::Alpha},
                                    {"add", Blend::Add},       {"multiply", Blend::Multiply},
                                    {"screen", Blend::Screen}, {"premultiplied", Blend::Premultiplied}};
constexpr Named<Cull> kCulls[] = {{"off", Cull::Off}, {"back", Cull::Back}, {"front", Cull::Front}};
constexpr Named<ParameterKind> kKinds[] = {
    {"float", ParameterKind::Float},     {"vector", ParameterKind::Vector},
    {"colour", ParameterKind::Colour},   {"matrix", ParameterKind::Matrix},
    {"texture", ParameterKind::Texture}, {"cubemap", ParameterKind::Cubemap}};

// Points into the table, or is null for an unknown name, so that a value of 0 can still be told
// from none.
template <class T, size_t N>
const T* Find(const Named<T> (&table)[N], std::string_view name) {
  for (const Named<T>& entry : table)
    if (entry.Name == name) return &entry.Value;
  return nullptr;
}

// Thrown from anywhere below Obey. Reader::Read adds the file and line, which the thrower needn't
// know.
struct Mistake {
  std::string Text;
};

// The whole word has to be the number, so "12px" is refused. std::from_chars takes a minus in
// front but no plus.
template <class T>
T Number(const std::string& word) {
  T value{};
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  if (error != std::errc() || end != word.data() + word.size())
    throw Mistake{"\"" + word + "\" is not a number"};
  return value;
}

class Reader {
 public:
  explicit Reader(ShaderSource& source) : mSource(source), mCode(&source.Common) {}

  // Calls itself through @include. The index in Files is the file's number, so the shader's own
  // file is 0 and included ones follow in the order they are read.
  void Read(const std::string& path, std::string_view text) {
    const int file = static_cast<int>(mSource.Files.size());
    mSource.Files.push_back("shaders/" + path + ".glsl");
    std::istringstream lines{std::string(text)};
    bool marked = false;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      ++number;
      const size_t start = line.find_first_not_of(" \t");
      if (start == std::string::npos || line[start] != '@') {
        // A blank line ends the parameters that belong to the last @feature.
        if (start == std::string::npos) mOpenFeatures.clear();
        // One #line is enough for a run of code lines, as the compiler counts on from there. The
        // file's number is packed into it, and AddFaults takes it out again.
        if (!marked) *mCode += "#line " + std::to_string(file * ShaderSource::kLinesInFile + number) + "\n";
        marked = true;
        *mCode += line + "\n";
        continue;
      }
      // The directive itself isn't in the code, and it may open another piece or bring in another
      // file, so the next code line needs a new #line.
      marked = false;
      try {
        Obey(SplitWords(line.substr(start + 1)));
      } catch (const Mistake& mistake) {
        mSource.Faults.push_back({file, number, mistake.Text});
      }
    }
  }

 private:
  void Obey(const Words& words) {
    if (words.empty()) throw Mistake{"@ needs a word after it"};
    const std::string& what = words[0];
    // Parameters come first because they must leave mOpenFeatures alone; any other directive
    // closes that list.
    if (const ParameterKind* kind = Find(kKinds, what)) return AddParameter(*kind, words);
    mOpenFeatures.clear();
    // `words` holds the directive too, hence one more than `count`.
    const auto need = [&](size_t count) {
      if (words.size() < count + 1)
        throw Mistake{"@" + what + " needs " + (count == 1 ? "a word" : "more words") + " after it"};
    };
    if (what == "vertex" || what == "fragment") {
      mCode = what == "vertex" ? &Pass().Vertex : &Pass().Fragment;
      // The first pass has 3 for both halves, 4 for its vertices and 5 for its fragments; the
      // second starts at 6.
      mSection = static_cast<int>(mSource.Passes.size()) * 3 + (what == "vertex" ? 1 : 2);
      return;
    }
    need(1);
    if (what == "queue") {
      mSource.Queue = QueueOf(words[1]);
    } else if (what == "tag") {
      need(2);
      mSource.Tags.emplace_back(words[1], words[2]);
    } else if (what == "detail") {
      for (size_t i = 1; i < words.size(); ++i) mSource.Details.push_back(Number<int>(words[i]));
      // Sorted from fine to coarse, because Shader::Detail takes the first that isn't above the
      // ceiling.
      std::sort(mSource.Details.rbegin(), mSource.Details.rend());
    } else if (what == "feature") {
      mOpenFeatures.assign(words.begin() + 1, words.end());
      for (ShaderName feature : mOpenFeatures) AddOnce(mSource.Features, feature);
      // A choice of features is a uint32_t with a bit for each, so there is no room for a 33rd.
      if (mSource.Features.size() > 32) {
        mSource.Features.erase(mSource.Features.begin() + 32, mSource.Features.end());
        throw Mistake{"a shader may have 32 features"};
      }
    } else if (what == "include") {
      const std::optional<std::string> text = Content::Read("shaders/" + words[1] + ".glsl");
      if (!text) throw Mistake{"there is no shaders/" + words[1] + ".glsl to include"};
      // Each once, wherever its code reaches: in all passes, in one, or in half of one.
      const int both = static_cast<int>(mSource.Passes.size()) * 3;
      // In section 4, a file already taken into 4, 3 or 0 is skipped, as its code is there
      // already. One taken into 5 is read again, since the vertex half doesn't see the code of the
      // fragments.
      for (const auto& [file, section] : mIncluded)
        if (file == words[1] && (section == mSection || section == both || section == 0)) return;
      // Noted before it is read, so that files that include each other, or themselves, come to an
      // end.
      mIncluded.emplace_back(words[1], mSection);
      Read(words[1], *text);
    } else if (what == "pass") {
      mSource.Passes.emplace_back().Name = words[1];
      // Adding a pass may move the others in memory, so mCode has to be pointed at the new one
      // before more code is added.
      mCode = &mSource.Passes.back().Both;
      mSection = static_cast<int>(mSource.Passes.size()) * 3;
    } else if (what == "blend") {
      Pass().State.Blending = OneOf(kBlends, words[1]);
      // What is blended doesn't write depth unless a later @depth line says so; of the two
      // directives the last one counts.
      if (words[1] != "off") Pass().State.DepthWrite = false;
    } else if (what == "cull") {
      Pass().State.Culling = OneOf(kCulls, words[1]);
    } else if (what == "depth") {
      // Starts from neither, and the words switch on what they name: "always write" writes without
      // a test, and "off" leaves both off.
      Pass().State.DepthTest = Pass().State.DepthWrite = false;
      for (size_t i = 1; i < words.size(); ++i)
        if (words[i] == "test")
          Pass().State.DepthTest = true;
        else if (words[i] == "write")
          Pass().State.DepthWrite = true;
        else if (words[i] != "always" && words[i] != "off")
          throw Mistake{"\"" + words[i] + "\" is none of test, write, always, off"};
    } else if (what == "offset") {
      Pass().State.Offset = Number<float>(words[1]);
    } else if (what == "from") {
      Pass().FromDetail = Number<int>(words[1]);
    } else {
      throw Mistake{"@" + what + " means nothing here"};
    }
  }

  ShaderSource::Pass& Pass() {
    if (mSource.Passes.empty()) throw Mistake{"this belongs into a pass, and there is none yet"};
    return mSource.Passes.back();
  }

  template <class T, size_t N>
  T OneOf(const Named<T> (&table)[N], const std::string& word) {
    if (const T* value = Find(table, word)) return *value;
    std::string all;
    for (const Named<T>& entry : table) all += (all.empty() ? "" : ", ") + std::string(entry.Name);
    throw Mistake{"\"" + word + "\" is none of " + all};
  }

  // "Transparent+10" gives 3010 and "Cutout-50" gives 2400. The plus is left out of the number
  // because Number refuses it, while the minus stays in.
  int QueueOf(const std::string& word) {
    const size_t sign = word.find_first_of("+-");
    const int base = OneOf(kQueues, word.substr(0, sign));
    if (sign == std::string::npos) return base;
    return base + Number<int>(word.substr(word[sign] == '+' ? sign + 1 : sign));
  }

  void AddParameter(ParameterKind kind, const Words& words) {
    if (words.size() < 2) throw Mistake{"a parameter needs a name"};
    ShaderParameter parameter{ShaderName(words[1]), kind, Vector4(0), nullptr, mOpenFeatures};
    // A colour given as three numbers stays opaque: "1 0 0" becomes (1, 0, 0, 1). Other numbers
    // that are left out are 0.
    if (kind == ParameterKind::Colour) parameter.Default.w = 1;
    const bool isTexture = kind == ParameterKind::Texture || kind == ParameterKind::Cubemap;
    if (isTexture) {
      const std::string start = words.size() > 2                 ? words[2]
                                : kind == ParameterKind::Cubemap ? "black"
                                                                 : "white";
      if (kind == ParameterKind::Cubemap && start != "black") throw Mistake{"a cubemap can only start black"};
      parameter.DefaultTexture = Texture::Named(start);
      if (!parameter.DefaultTexture) throw Mistake{"\"" + start + "\" is none of white, black, grey, normal"};
    } else {
      // Six words are the kind, the name and four numbers.
      if (words.size() > 6) throw Mistake{"a parameter has four numbers at most"};
      for (size_t i = 2; i < words.size(); ++i)
        parameter.Default[static_cast<int>(i) - 2] = Number<float>(words[i]);
    }
    mSource.Parameters.push_back(std::move(parameter));
  }

  ShaderSource& mSource;
  std::vector<ShaderName> mOpenFeatures;  // to which the next parameter belongs
  // Where code lines go: Common of mSource, or Both, Vertex or Fragment of its last pass.
  std::string* mCode;
  int mSection = 0;  // 0 before the first pass, then three for each pass: both halves, vertices, fragments
  std::vector<std::pair<std::string, int>> mIncluded;  // files, and the sections that they are in
};

}  // namespace

// The result has at least one file and one detail, whatever the text. Describe and Shader::Detail
// count on that.
ShaderSource ShaderSource::Read(const std::string& path, std::string_view text) {
  ShaderSource source;
  Reader(source).Read(path, text);
  if (source.Passes.empty()) source.Faults.push_back({0, 1, "there is no @pass"});
  if (source.Details.empty()) source.Details.push_back(0);
  return source;
}

std::string ShaderSource::Describe(const Fault& fault) const {
  // The number may come from a driver's message and fit no file. A negative one becomes huge in
  // the cast, so both cases fall back to the shader's own file.
  const size_t file = static_cast<size_t>(fault.File) < Files.size() ? static_cast<size_t>(fault.File) : 0;
  return Files[file] + ":" + std::to_string(fault.Line) + ": " + fault.Text;
}
