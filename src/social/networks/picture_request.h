// Fetches a player's picture, or the record that says where it is. The address may come from anybody.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/http.h"

class PictureRequest {
 public:
  struct Answer {
    std::string Error;  // empty when it worked
    std::string Content;
  };

  static constexpr int kLongestSide = 1024;  // of a picture: it is decoded while the game stands still

  // In place of the web, for tests. Asked at each look; nothing while there is no answer yet.
  static inline std::function<std::optional<Answer>(const std::string& url)> Transport;

  explicit PictureRequest(std::string url);
  ~PictureRequest();
  PictureRequest(const PictureRequest&) = delete;
  PictureRequest& operator=(const PictureRequest&) = delete;

  std::optional<Answer> Poll() const;  // nothing until it is done

 private:
  bool IsOnTheWeb() const { return mUrl.starts_with("http://") || mUrl.starts_with("https://"); }

  std::string mUrl;
  HttpRequest mRequest;
};
