/*
 * Turns a script's text into lines that can be run, and plays them to the game as input. The
 * constructor has a ScriptReader make each line into a start time and an Action, a closure that
 * holds copies of what it needs. Step then runs the lines strictly in order, calling the current
 * Action once in each frame until it answers true. Mistakes in the text show up in the
 * constructor, while objects are looked up by name only when their line runs; both kinds of error
 * get the number of the line from ThrowAt.
 */
#include "engine/app/input_script.h"

#include <stdexcept>

#include "engine/app/app.h"
#include "engine/app/screen.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/input/input.h"
#include "engine/object/world.h"

using Kind = InputEvent::Kind;

namespace {

// Copies of templates are known by the template's name, too.
SceneObject* FindNamed(const std::string& name) {
  // The plain name goes first; a copy is taken only when no object is found by it.
  const Ref<SceneObject> object = World::Find(name);
  return object ? object : World::Find(name + "(Clone)");
}

// On the screen, as the foremost camera shows it.
Vector2 PlaceOf(const std::string& name) {
  SceneObject* object = FindNamed(name);
  if (!object) throw std::runtime_error("there is no " + name + " to tap");
  Vector3 middle = object->Position();
  if (const Ref renderer = object->GetBelow<Renderer>())
    middle = renderer->Owner()->ToWorld(renderer->LocalBounds().Centre());
  // From the end of the list, where the foremost camera stands, to the first one that sees the
  // object's layer.
  const std::vector<Camera*> cameras = Camera::All();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera)
    if ((*camera)->SeesLayer(object->Layer())) return Vector2((*camera)->WorldToScreen(middle));
  throw std::runtime_error("no camera shows " + name);
}

}  // namespace

// Reads one line word by word. What is missing or wrong throws.
struct ScriptReader {
  using Time = InputScript::Time;
  using Action = InputScript::Action;

  // What is still unread of the line. It points into text that is gone after the constructor, so
  // Actions must keep strings of their own.
  std::string_view Rest;

  std::string_view Word() {
    const std::string_view word = Rest.substr(0, Rest.find(' '));
    Rest = Trim(Rest.substr(word.size()));
    return word;
  }
  [[noreturn]] static void Fail(std::string_view wanted, std::string_view found) {
    throw std::runtime_error(Format("{0} is needed, not \"{1}\"", wanted, found));
  }
  // "30" becomes 30 frames and "2.5s" 2.5 seconds, with 0 in the other half. "press" ends in s,
  // too, but "pres" is no number, so that word is no time.
  static std::optional<Time> ToTime(std::string_view word) {
    if (word.ends_with('s')) {
      if (const auto seconds = ParseDouble(word.substr(0, word.size() - 1))) return Time{0, *seconds};
    } else if (const auto frames = ParseInt(word)) {
      return Time{*frames, 0};
    }
    return std::nullopt;
  }
  Vector2 Pair(char separator, std::string_view wanted) {
    const std::string_view word = Word();
    const size_t middle = word.find(separator);
    const auto x = ParseFloat(word.substr(0, middle));
    // Without a separator `middle + 1` would wrap to 0 and read the whole word again, so "640"
    // would pass for 640,640.
    const auto y = middle == std::string_view::npos ? std::nullopt : ParseFloat(word.substr(middle + 1));
    if (!x || !y) Fail(wanted, word);
    return {*x, *y};
  }
  Vector2 Place() { return Pair(',', "a place such as 640,360"); }

  // ---- What can be done

  static Action Once(std::function<void()> action) {
    return [action = std::move(action)](Time) {
      action();
      return true;
    };
  }
  static Action Event(InputEvent event) {
    return Once([event = std::move(event)] { Input::Report(event); });
  }
  // One in this frame, the other in the next.
  static Action Both(InputEvent first, InputEvent second) {
    return [first = std::move(first), second = std::move(second)](Time since) {
      Input::Report(since.Frames == 0 ? first : second);
      return since.Frames > 0;
    };
  }

  // A place, or the middle of the object that has this name when it comes to that.
  std::function<Vector2()> Target() {
    if (Rest.empty()) Fail("a place such as 640,360, or the name of an object", Rest);
    // What has only digits, points, commas and minus signs is a place, so "640" fails at once and
    // isn't looked up as a name. A name is all the rest of the line, with its blanks.
    if (const bool isPlace = Rest.find_first_not_of("0123456789.,-") == std::string_view::npos; !isPlace)
      return [name = std::string(Rest)] { return PlaceOf(name); };
    return [place = Place()] { return place; };
  }
  Action Tap() {
    return [target = Target()](Time since) {
      // Asks for the target in both frames, so the button goes up where the object is by then.
      Input::Report({since.Frames == 0 ? Kind::MouseDown : Kind::MouseUp, 0, target()});
      return since.Frames > 0;
    };
  }
  Action Wait() {
    if (Rest.empty()) Fail("the name of an object", Rest);
    return [name = std::string(Rest)](Time since) {
      if (since.Seconds > 60) throw std::runtime_error("there was no " + name + " within a minute");
      return FindNamed(name) != nullptr;
    };
  }
  Action Drag(double length, double rest) {
    const Vector2 from = Place(), to = Place();
    if (!Rest.empty()) {
      const auto wanted = ToTime(Rest);
      if (!wanted) Fail("a time such as 2s", Rest);
      length = wanted->Seconds;
    }
    return [=](Time since) {
      if (since.Frames == 0) {
        Input::Report({Kind::MouseDown, 0, from});
        return false;
      }
      // In a drag from x = 900 to 300 with a length of 0.5 and a rest of 0.3, `way` is 0.5 after
      // 0.25 seconds, at x = 600. From 0.5 seconds on it stays 1, and the pointer holds still with
      // the button down until 0.8.
      const float way = static_cast<float>(std::min(since.Seconds / length, 1.0));
      const bool over = since >= Time{0, length + rest};
      Input::Report({over ? Kind::MouseUp : Kind::MouseMove, 0, from + (to - from) * way});
      return over;
    };
  }
  Action Press() {
    return Once([target = Target()] { Input::Report({Kind::MouseDown, 0, target()}); });
  }
  Action Move() { return Event({Kind::MouseMove, Place()}); }
  Action Release() {
    return Once([] { Input::Report({Kind::MouseUp, 0, Input::MousePosition()}); });
  }
  Action KeyPress() {
    std::string_view name = Word();
    const bool down = name == "down", up = name == "up";
    if (down || up) name = Word();
    const auto key = EnumFromName<Key>(name);
    if (!key) Fail("the name of a key, such as Escape or UpArrow,", name);
    if (down || up) return Event({down ? Kind::KeyDown : Kind::KeyUp, *key});
    return Both({Kind::KeyDown, *key}, {Kind::KeyUp, *key});
  }
  Action Wheel() {
    const auto notches = ParseFloat(Rest);
    if (!notches) Fail("a number", Rest);
    return Event({Kind::Wheel, Vector2(0, *notches)});
  }
  Action Text() { return Event(InputEvent(std::string(Rest))); }
  Action Resize() {
    const Vector2 size = Pair('x', "a size such as 1920x1080");
    return Once([=] { Screen::SetWindowSize(RoundToInt(size.x), RoundToInt(size.y)); });
  }
  Action FullScreen() {
    if (Rest != "on" && Rest != "off") Fail("\"on\" or \"off\"", Rest);
    return Once([on = Rest == "on"] { Screen::SetFullScreen(on); });
  }
  Action Screenshot() {
    if (Rest.empty()) Fail("the name of a file", Rest);
    return [path = std::string(Rest)](Time since) {  // what follows must not change this frame
      if (since.Frames == 0) App::SaveScreenshot(path);
      return since.Frames > 0;
    };
  }

  Action ReadAction() {
    const std::string_view what = Word();
    if (what == "tap") return Tap();
    if (what == "wait") return Wait();
    if (what == "drag") return Drag(0.5, 0.3);
    if (what == "flick") return Drag(0.1, 0);
    if (what == "press") return Press();
    if (what == "move") return Move();
    if (what == "release") return Release();
    if (what == "key") return KeyPress();
    if (what == "wheel") return Wheel();
    if (what == "text") return Text();
    if (what == "resize") return Resize();
    if (what == "fullscreen") return FullScreen();
    if (what == "screenshot") return Screenshot();
    Fail("tap, wait, drag, flick, press, move, release, key, wheel, text, resize, fullscreen or screenshot",
         what);
  }

  InputScript::Line ReadLine() {
    InputScript::Line line;
    const std::string_view whole = Rest;
    std::string_view first = Word();
    line.AfterLast = first.starts_with('+');
    if (line.AfterLast) first.remove_prefix(1);
    // A first word that is no time belongs to the action, so it is put back. NotBefore then stays
    // 0, and the line begins as soon as its turn comes.
    if (const auto time = ToTime(first))
      line.NotBefore = *time;
    else
      Rest = whole;
    line.Do = ReadAction();
    return line;
  }
};

[[noreturn]] static void ThrowAt(int line, const std::runtime_error& error) {
  throw std::runtime_error(Format("line {0}: {1}", line, error.what()));
}

InputScript::InputScript(std::string_view text) {
  int number = 0;
  for (const std::string& line : Split(text, "\n")) {
    // Skipped lines count, too, so that an error names the line's place in the whole text.
    ++number;
    const std::string_view content = Trim(line);
    if (content.empty() || content.starts_with('#')) continue;
    try {
      mLines.push_back(ScriptReader{content}.ReadLine());
      mLines.back().Number = number;
    } catch (const std::runtime_error& error) {
      ThrowAt(number, error);
    }
  }
}

void InputScript::Step(double seconds) {
  mNow = mNow + Time{1, seconds};
  while (!IsDone()) {
    const Line& line = mLines[mNext];
    if (!mRunning) {
      // Both halves of the time must be reached. After a line that ended in frame 31, "+10" waits
      // for frame 41; its seconds are those of that end, and so already reached.
      if (!(mNow >= (line.AfterLast ? mLastOver + line.NotBefore : line.NotBefore))) return;
      mRunning = true;
      mBegan = mNow;
    }
    try {
      if (!line.Do(mNow - mBegan)) return;
    } catch (const std::runtime_error& error) {
      ThrowAt(line.Number, error);
    }
    mRunning = false;
    mLastOver = mNow;
    ++mNext;
    // An Action that is over at once lets the next line begin in the same frame. After one that
    // took longer, such as a tap, the next must wait; otherwise a second tap would press in the
    // frame in which the first lets go.
    if (mNow.Frames > mBegan.Frames) return;
  }
}
