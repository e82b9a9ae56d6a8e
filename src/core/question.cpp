/*
 * Registers each question as it is built, so that Unanswered can name those still open, and makes
 * a call without an answer throw.
 */
#include "core/question.h"

#include <stdexcept>

// Built on first use, because questions are globals in many files whose order of construction
// isn't fixed. Entries are never removed, so a question must live as long as the program.
static std::vector<const QuestionBase*>& All() {
  static std::vector<const QuestionBase*> all;
  return all;
}

QuestionBase::QuestionBase(const char* name) : mName(name) {
  All().push_back(this);
}

void QuestionBase::RequireAnswer() const {
  if (!mIsAnswered) throw std::logic_error(std::string("nobody answers the question ") + mName);
}

std::vector<std::string> QuestionBase::Unanswered() {
  std::vector<std::string> names;
  for (const QuestionBase* question : All())
    if (!question->mIsAnswered) names.emplace_back(question->mName);
  return names;
}
