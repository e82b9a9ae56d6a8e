/*
 * Runs one HTTP request that starts in the constructor, is looked at through Poll, and is
 * cancelled by the destructor if it is still under way. An address without http or https is never
 * sent.
 */
#include "social/networks/picture_request.h"

#include "engine/base/text.h"

PictureRequest::PictureRequest(std::string url) : mUrl(std::move(url)) {
  constexpr size_t kMostBytes = 1 << 20;  // a portrait has a tenth of it
  if (IsOnTheWeb() && !Transport) mRequest = HttpRequest(mUrl, kMostBytes);
}

PictureRequest::~PictureRequest() {
  if (mRequest.IsStarted() && !mRequest.IsDone()) mRequest.Cancel();
}

std::optional<PictureRequest::Answer> PictureRequest::Poll() const {
  constexpr int kFound = 200;
  if (!IsOnTheWeb()) return Answer{"Not an address on the web", ""};
  // The request wasn't started because Transport was set at construction, so Transport must still
  // be set now.
  if (!mRequest.IsStarted()) return Transport(mUrl);
  if (!mRequest.IsDone()) return std::nullopt;
  if (!mRequest.Error().empty()) return Answer{mRequest.Error(), ""};
  if (mRequest.Status() != kFound) return Answer{Format("Status {0}", mRequest.Status()), ""};
  return Answer{"", mRequest.Content()};
}
