/*
 * Checks that TaskGroup runs its tasks one after another, hands the output of one to the next, and
 * tells the end once through onComplite.
 */
#include "core/for_scripts/TaskGroup.h"

#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

/// Reports half of its work, takes a second, and adds its name to what it got.
struct Step : TaskNode {
  using TaskNode::TaskNode;
  Task<> Process() override {
    progress(0.5f);
    co_await seconds(1);
    if (taskName == "throws") throw Failure("out of order");
    outputData = inputData.text() + taskName;
  }
};

struct TaskGroupTest : FrameworkTest {
  void run(List<Ref<TaskNode>> tasks) {
    group->tasks = std::move(tasks);
    // The answers are appended, so a second call for one run would show as "yesyes".
    group->onComplite = {group, [this](bool success) { ends += success ? "yes" : "no"; }};
    group->Execute();
  }
  Ref<TaskGroup> group = make<TaskGroup>();
  std::string ends;
};

TEST_F(TaskGroupTest, TasksFollowEachOtherWithTheirWeight) {
  auto first = make<Step>("a", 2);
  // A blank message is no failure.
  first->errorMsg = " ";
  run({first, make<Step>("b", 3)});
  // The running task counts with its whole weight, whatever it reports itself: 2 / (2 + 3) = 0.4,
  // and already 1 while "b" is at work.
  EXPECT_FLOAT_EQ(group->progress(), 0.4f);
  EXPECT_EQ(group->mainTaskName(), "a");
  clock.advance(1.5);
  EXPECT_FLOAT_EQ(group->progress(), 1);
  EXPECT_EQ(ends, "");
  clock.advance(1);
  EXPECT_EQ(ends, "yes");
  EXPECT_EQ(group->currentTask->outputData.text(), "ab");
}

TEST_F(TaskGroupTest, AFailureEndsTheRunAndIsTold) {
  auto refuses = make<Step>("refuses", 1);
  refuses->errorMsg = "not today";
  for (const Ref<TaskNode>& failing :
       List<Ref<TaskNode>>{refuses, make<Step>("throws", 1), make<TaskNode>()}) {
    // Three seconds would be enough for both tasks, so currentTask shows that the second one never
    // began.
    run({failing, make<Step>("never", 1)});
    clock.advance(3);
    EXPECT_EQ(std::exchange(ends, {}), "no");
    EXPECT_EQ(group->currentTask, failing);
    EXPECT_NE(group->errorMsg, "");
  }
}

}  // namespace
}  // namespace Kiv
