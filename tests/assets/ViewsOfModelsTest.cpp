/*
 * Runs three views in a TestApp and steps it frame by frame: a video on a picture, a model filmed
 * into a picture, and a camera moved by the mouse. Their effects come with the frames, so each
 * test acts, lets frames pass and then looks.
 */
#include "assets/for_scripts/AvatarCamController.h"
#include "assets/ModelShowcase.h"
#include "assets/VideoPlayerCom.h"
#include "engine/app/test_app.h"
#include "framework/Prelude.h"

#include <gtest/gtest.h>

namespace Kiv {
namespace {

struct ViewsOfModels : testing::Test {
  TestApp app;
  Ref<Object> owner = make<Object>();
  std::string heard;
  // The marks are strung together in heard, which shows both the order and the number of calls.
  Action<> hear(const char* what) {
    return {owner, [this, what] { heard += what; }};
  }
};

TEST_F(ViewsOfModels, AVideoBeginsOnceItIsReady) {
  // Static, so it would carry over into other tests; hence it is set back at the end.
  VideoPlayer::blank = true;
  auto picture = Node::create("Canvas")->add<Canvas>()->node().add<RawImage>();
  auto video = picture->node().add<VideoPlayerCom>();
  video->Init("https://example.org/a", hear("("), hear(")"));
  video->Play();
  // A second Play while the video is being prepared must not report a second beginning.
  video->Play();
  EXPECT_EQ(heard, "");
  ASSERT_TRUE(app.until([&] { return heard == "("; }));
  app.frame();
  EXPECT_TRUE(picture->picture());
  EXPECT_TRUE(app.until([&] { return heard == "()"; }, 3));
  video->Stop();
  EXPECT_EQ(heard, "()") << "it has ended already";
  video->Play();
  app.frame(3);
  video->Stop();
  video->Stop();
  EXPECT_EQ(heard, "()()");
  VideoPlayer::blank = false;
}

TEST_F(ViewsOfModels, APictureOfAModelIsEmptyUntilTheStageIsFilmed) {
  auto picture = Node::create("Canvas")->add<Canvas>()->node().add<RawImage>();
  Kiv::UI::ModelShowcase::On(picture);
  EXPECT_FALSE(picture->enabled()) << "it would be white";
  auto film = Node::create("Stage")->add<::UI::UI3DRenderer>();
  film->Image = picture;
  film->ModelCamera = film->node().add<Camera>();
  app.frame();
  EXPECT_TRUE(picture->enabled() && picture->picture());
}

TEST_F(ViewsOfModels, TheCameraGoesAroundTheModel) {
  auto camera = Node::create("Camera")->add<Camera>();
  camera->node().setPosition({0, 1, -5});
  camera->fieldOfView = 40;
  camera->node().add<AvatarCamController>();
  app.frame();
  auto scroll = [&](float notches) {
    input().feed({.kind = InputEvent::Kind::Wheel, .wheel = {0, notches}});
    app.frame();
  };
  scroll(1);
  EXPECT_EQ(camera->fieldOfView, 32);
  scroll(5);
  // Each notch takes 8 off the angle. Five more would lead from 32 to -8, so it stops at 12.
  EXPECT_EQ(camera->fieldOfView, 12);

  app.press({100, 100});
  app.move({200, 100});
  app.frame();
  // The camera circles the point (0, 1, 0): 100 pixels of drag make 7.5 degrees.
  EXPECT_NEAR(angle(camera->node().position() - Vec3(0, 1, 0), Vec3(0, 0, -1)), 7.5f, 0.01f);
  app.release({200, 100});
  app.frame();
  // A click with the right button brings back both the place and the angle of view.
  for (auto kind : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
    input().feed({.kind = kind, .button = MouseButton::Right, .position = {200, 100}});
    app.frame();
  }
  EXPECT_EQ(camera->node().position(), Vec3(0, 1, -5));
  EXPECT_EQ(camera->fieldOfView, 40);
}

}  // namespace
}  // namespace Kiv
