// Runs the measures. Clients are as strict here as in the tests: when one has complained, its measure ends
// with an error in place of a figure, and so does the program.
#include <benchmark/benchmark.h>
#include <gtest/gtest.h>

#include <utility>

namespace {

class StrictReporter : public benchmark::ConsoleReporter {
 public:
  bool failed = false;

  StrictReporter() : ConsoleReporter(OO_Tabular) {}

  void ReportRuns(const std::vector<Run>& reports) override {
    int before =
        std::exchange(complaints_, testing::UnitTest::GetInstance()->ad_hoc_test_result().total_part_count());
    std::vector<Run> runs = reports;
    for (Run& run : runs) {
      if (complaints_ > before && !run.error_occurred) {
        run.error_occurred = true;
        run.error_message = "the client has complained, see above";
      }
      failed |= run.error_occurred;
    }
    ConsoleReporter::ReportRuns(runs);
  }

 private:
  int complaints_ = 0;
};

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
  StrictReporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  return reporter.failed;
}
