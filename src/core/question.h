// What a lower storey must ask of a higher one, which it may not include. The lower one names the question;
// the higher one answers it when the program starts:
//
//   QUESTION(IsInLesson, bool());
//   ...
//   AT_START { Ask::IsInLesson.AnswerWith(&IngameTutorial::IsInTutorial); }
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/at_start.h"

class QuestionBase {
 public:
  static std::vector<std::string> Unanswered();  // of the whole game, by name

 protected:
  explicit QuestionBase(const char* name);
  void RequireAnswer() const;  // throws without one

  bool mIsAnswered = false;

 private:
  const char* mName;
};

template <class Signature>
class Question;

template <class Answer, class... Args>
class Question<Answer(Args...)> : public QuestionBase {
 public:
  explicit Question(const char* name) : QuestionBase(name) {}

  void AnswerWith(std::function<Answer(Args...)> answer) {
    mAnswer = std::move(answer);
    mIsAnswered = true;
  }
  Answer operator()(Args... args) const {
    RequireAnswer();
    return mAnswer(args...);
  }

 private:
  std::function<Answer(Args...)> mAnswer;
};

// Declares one, under its own name: QUESTION(IsObjectiveComplete, bool(ObjectiveEnum))
#define QUESTION(name, ...)           \
  inline Question<__VA_ARGS__> name { \
    #name                             \
  }
