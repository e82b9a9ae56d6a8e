// A message that the accounts server sent with its answer to the login, shown a limited number of times:
//
//   { "id": 7, "max_times": 3, "text": "<Base64 of the text itself>", "link": "https://..." }
//
// Without "max_times" it is shown once, with a negative one always. A new id starts a new count.
#pragma once

#include <string>

class JsonDict;

class ServerIntroMessage {
 public:
  static bool TryShowMessage();  // whether there was one to show

 private:
  static bool ShouldShowMessage(const JsonDict& message);  // counts it, too
  static void ShowMessage(const std::string& body, const std::string& link);
};
