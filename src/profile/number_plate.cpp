/*
 * Filters plate texts and keeps a plate's picture in step with its look. Rendering stores the look
 * that was drawn, and a plate that differs from it is stale. RenderDeferred queues one piece of
 * work with Draw and shares a Request with it, which gathers the callbacks and can outlive the
 * plate.
 */
#include "profile/number_plate.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "handover/plates.h"

struct NumberPlate::Request {
  NumberPlate* Plate = nullptr;
  NumberPlate Heir;  // takes the place of a plate that goes while it waits
  NumberPlateRendered Callbacks;
};

NumberPlate& NumberPlate::operator=(const NumberPlate& other) {
  NumberPlateLook::operator=(other);
  mTexture = other.mTexture;
  mRendered = other.mRendered;
  return *this;
}

NumberPlate::~NumberPlate() {
  // The queued work still holds the request. Heir takes the look and the picture but not mRequest,
  // so the request doesn't hold itself.
  if (mRequest) mRequest->Plate = &(mRequest->Heir = *this);
}

std::string NumberPlate::SafeString(std::string_view value) {
  constexpr size_t kLongest = 7;
  std::string safe = ToUpper(value);
  std::erase_if(safe, [](char c) {
    return !((c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == ' ' || c == '-');
  });
  // Cut after the filter, so dropped characters don't count: "ab_c-12345" gives "ABC-123".
  return safe.substr(0, kLongest);
}

Asset<Texture> NumberPlate::Texture() const {
  if (!mTexture) {
    LogError("Accessing a number plate texture that's not been rendered");
    return nullptr;
  }
  const std::pair<const char*, bool> changes[] = {
      {"text", Text != mRendered.Text},
      {"background colour", BackgroundColor != mRendered.BackgroundColor},
      {"text colour", TextColor != mRendered.TextColor},
      {"border colour", BorderColor != mRendered.BorderColor}};
  for (const auto& [what, changed] : changes)
    if (changed) LogError("Number plate needs rerendering due to changed {0}", what);
  return mTexture;
}

void NumberPlate::RenderImmediate() {
  Text = ToUpper(Text);
  mTexture = Ask::PictureOfPlate(*this);
  // Taken after Text was put in capitals, or the plate could be stale at once.
  mRendered = *this;
}

void NumberPlate::RenderDeferred(NumberPlateRendered callback) {
  if (!mRequest && !StaleTexture()) return callback(*this);
  if (!mRequest) {
    static int sRequests = 0;  // tells plates with the same text apart
    mRequest = std::make_shared<Request>();
    mRequest->Plate = this;
    Draw::AddWork(Format("rendering number plate \"{0}\" {1}", Text, ++sRequests),
                  Callback<>(nullptr, [request = mRequest] {
                    NumberPlate& plate = *request->Plate;
                    // Cleared before the callbacks, so that one which asks again isn't added to a
                    // request that is already being served.
                    plate.mRequest = nullptr;
                    // RenderImmediate may have run since the request was made.
                    if (plate.StaleTexture()) plate.RenderImmediate();
                    request->Heir = plate;  // a callback may be the end of the plate
                    request->Callbacks(request->Heir);
                  }));
  }
  mRequest->Callbacks += callback;
}
