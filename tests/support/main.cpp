// Where every test program starts. Much of the game lives in statics, so that each test needs a process of its own.
// ctest gives it one; started by hand, with more than one test, the program does so itself.
#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>

namespace {

class EachByItself : public testing::EmptyTestEventListener {
 public:
  explicit EachByItself(std::vector<std::string> arguments) : mArguments(std::move(arguments)) {}

  void OnTestProgramStart(const testing::UnitTest& program) override {
    if (program.test_to_run_count() < 2) return;
    std::vector<std::string> failed;
    for (int i = 0; i < program.total_test_suite_count(); ++i)
      for (int k = 0; k < program.GetTestSuite(i)->total_test_count(); ++k) {
        const testing::TestInfo& test = *program.GetTestSuite(i)->GetTestInfo(k);
        const std::string name = std::string(test.test_suite_name()) + "." + test.name();
        if (test.should_run() && !Passes(name)) failed.push_back(name);
      }
    std::cout << "\n"
              << program.test_to_run_count() - static_cast<int>(failed.size()) << " tests passed, "
              << failed.size() << " failed\n";
    for (const std::string& name : failed) std::cout << "  " << name << "\n";
    std::exit(failed.empty() ? EXIT_SUCCESS : EXIT_FAILURE);
  }

 private:
  bool Passes(const std::string& test) {
    std::cout << test << std::endl;
    std::vector<std::string> arguments = mArguments;
    arguments.insert(arguments.end(), {"--gtest_brief=1", "--gtest_filter=" + test});
    std::vector<char*> given;
    for (std::string& argument : arguments) given.push_back(argument.data());
    given.push_back(nullptr);
    pid_t process = 0;
    int status = 0;
    return posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, given.data(), environ) == 0 &&
           waitpid(process, &status, 0) == process && status == 0;
  }

  std::vector<std::string> mArguments;
};

}  // namespace

int main(int count, char** arguments) {
  const std::vector<std::string> given(arguments, arguments + count);  // the library takes out its own
  testing::InitGoogleMock(&count, arguments);
  testing::UnitTest::GetInstance()->listeners().Append(new EachByItself(given));
  return RUN_ALL_TESTS();
}
