// A part of the player's record about one topic. Only those who use its fields need to know them, so that a new one
// costs them alone a compilation.
//
// A topic is a table: FIELD(type, name, key in the file, value in a new profile, value when a file lacks the key).
// The last two are left out where they are 0, false or empty. The keys are those of all files out there: add some,
// change none.
#pragma once

#include "core/vexa_date_time.h"
#include "engine/base/random.h"
#include "engine/base/reflect.h"

template <class T>
struct StoredValues {
  T WhenNew{}, WhenAbsent{};
};

#define TOPIC_FIELD(type, name, key, ...) type name = StoredValues<type>{__VA_ARGS__}.WhenNew;
#define TOPIC_ABSENT(type, name, key, ...) name = StoredValues<type>{__VA_ARGS__}.WhenAbsent;
#define TOPIC_VISIT(type, name, key, ...) fields(key, name);

#define PROFILE_TOPIC(Name, TABLE)                                 \
  struct Name {                                                    \
    TABLE(TOPIC_FIELD)                                             \
    void SetAbsent() { TABLE(TOPIC_ABSENT) }                       \
    void VisitFields(FieldVisitor& fields) { TABLE(TOPIC_VISIT) }  \
                                                                   \
   private:                                                        \
    static DateTime Now() { return VexaDateTime::UtcNow(); }       \
  };

// Holds one without knowing its fields. A copy has fields of its own.
template <class T>
class Topic {
 public:
  Topic();
  Topic(const Topic& other);
  Topic& operator=(const Topic& other);
  ~Topic();

  T& operator*() const { return *mFields; }

 private:
  T* mFields;
};
