#include "platform/scene/Scenes.h"

#include "platform/async/CompletionSource.h"
#include "platform/scene/Component.h"
#include "platform/scene/TestScene.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;

std::vector<std::string> s_told;

struct Teller : Component
{
    void OnStart() override { s_told.push_back(Object().Name() + " is there"); }
    void OnDestroy() override
    {
        s_told.push_back(Object().Name() + (Object().IsSceneUnloading() ? " goes with its scene" : " goes"));
    }
};

CompletionSource<>* s_download;

constexpr SceneTemplate k_scenes[] = {
    {"Splash", [](Scene& scene) { scene.AddObject("Splash").Add<Teller>(); }},
    {"Main", [](Scene& scene) { scene.AddObject("Main").Add<Teller>(); },
     [](CancellationToken) { return s_download->GetTask(); }},
    {"Broken",
     [](Scene& scene) {
         scene.AddObject("Broken").Add<Teller>();
         throw std::runtime_error("no floor");
     }},
};

struct ScenesTest : testing::Test
{
    ScenesTest()
    {
        s_told.clear();
        s_download = &download;
    }
    std::vector<std::string> Take() { return std::exchange(s_told, {}); }

    CompletionSource<> download;
    FrameLoop frames;
    std::unique_ptr<Scenes> scenes = std::make_unique<Scenes>(frames, k_scenes);
};

TEST_F(ScenesTest, TheOldSceneGoesBeforeTheNewOneIsThere)
{
    const Task<> splash = scenes->Load("Splash");
    EXPECT_FALSE(splash.HasEnded()); // a load never completes synchronously
    frames.Step(0.1);
    EXPECT_TRUE(splash.IsCompleted());
    EXPECT_THAT(Take(), ElementsAre("Splash is there"));

    scenes->Active().AddObject("Root").Add<Teller>().Object().SurviveSceneLoads();
    const Task<> main = scenes->Load("Main");
    frames.Step(0.1);
    EXPECT_THAT(Take(), ElementsAre("Root is there")); // the splash stays until the download is complete
    download.TrySetResult();
    frames.Step(0.1);
    EXPECT_THAT(Take(), ElementsAre("Splash goes with its scene", "Main is there"));
    EXPECT_EQ(scenes->Active().Name(), "Main");

    scenes.reset();
    EXPECT_THAT(Take(), ElementsAre("Main goes with its scene", "Root goes with its scene"));
}

TEST_F(ScenesTest, LoadsFollowEachOther)
{
    scenes->Load("Main").Forget();
    scenes->Load("Splash").Forget();
    frames.Step(0.1);
    EXPECT_THAT(Take(), ElementsAre());
    download.TrySetResult();
    for (int i = 0; i < 3; ++i)
        frames.Step(0.1);
    EXPECT_EQ(scenes->Active().Name(), "Splash");
}

TEST_F(ScenesTest, AFailedLoadSaysSoAndHoldsUpNoOther)
{
    const Task<> unknown = scenes->Load("Cellar");
    EXPECT_TRUE(unknown.IsFailed());
    const Task<> broken = scenes->Load("Broken");
    frames.Step(0.1);
    EXPECT_TRUE(broken.IsFailed());
    EXPECT_THAT(Take(), ElementsAre());
    EXPECT_TRUE(scenes->Active().Objects().empty());
    scenes->Load("Splash").Forget();
    frames.Step(0.1);
    EXPECT_EQ(scenes->Active().Name(), "Splash");
}

TEST_F(ScenesTest, EndsWhileALoadIsUnderWay)
{
    const Task<> main = scenes->Load("Main");
    const Task<> splash = scenes->Load("Splash");
    scenes.reset();
    download.TrySetResult();
    frames.Step(0.1);
    EXPECT_THAT(Take(), ElementsAre());
}

} // namespace
} // namespace Platform
