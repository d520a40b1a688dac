#include "views/main/avatar/AvatarFromPhotoDialog.h"

#include "framework/messaging/AvatarMessages.h"
#include "framework/screens/Screens.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/drawing/Image.h"
#include "platform/pixels/Pixels.h"
#include "platform/reactive/Subject.h"
#include "platform/ui/Button.h"
#include "views/framework/TestScreens.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;

// Fake cameras: each opened device delivers this picture while it plays.
struct Studio final : ICameras
{
    struct Feed final : ICameraFeed
    {
        explicit Feed(Studio& studio) : studio(studio) {}
        std::shared_ptr<const CameraFrame> TakeFrame() override { return isPlaying ? studio.frame : nullptr; }
        bool HasFailed() const override { return studio.hasFailed; }
        void SetPlaying(bool plays) override { isPlaying = plays; }
        Studio& studio;
        bool isPlaying = true;
    };

    bool HasPermission() const override { return true; }
    Task<bool> RequestPermission() override { co_return true; }
    std::vector<CameraDevice> Devices() override { return devices; }
    IStream<CameraDevice>& Added() override { return added; }
    std::unique_ptr<ICameraFeed> Open(const std::string& name, int, int) override
    {
        opened.push_back(name);
        return std::make_unique<Feed>(*this);
    }

    std::vector<CameraDevice> devices;
    Subject<CameraDevice> added;
    std::shared_ptr<const CameraFrame> frame;
    std::vector<std::string> opened;
    bool hasFailed = false;
};

// A frame as the device delivers it, before rotation: the upper half is red, the lower half blue.
std::shared_ptr<const CameraFrame> Flag(int width, int height, int rotation)
{
    Pixels pixels{width, height, {}};
    for (int i = 0; i < width * height; i++)
    {
        const bool isUpper = i < width * height / 2;
        for (const int channel : {isUpper ? 255 : 0, 0, isUpper ? 0 : 255, 255})
            pixels.rgba.push_back(static_cast<std::uint8_t>(channel));
    }
    return std::make_shared<CameraFrame>(
        CameraFrame{std::make_shared<const Pixels>(std::move(pixels)), nullptr, rotation});
}

struct PhotoDialogTest : TestScreens
{
    PhotoDialogTest()
    {
        parent.Add<Canvas>().SetFillsScreen(true);
        jobs.RunInPlace();
        scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(studio)).As<ICameras>();
            builder.RegisterInstance(std::ref(jobs));
        });
        Build([&](NodeGroupComposer& composer) {
            PresentScreens(
                composer, stack.ScreenStack(),
                {{Keys<AvatarFromPhotoDialogScreen>(), ViewTransition::Overlay, Show<k_avatarFromPhotoDialog>}}, scope,
                parent);
        });
    }
    ~PhotoDialogTest() override
    {
        views.Dispose();
        pushed.clear();
        scope.reset();
    }

    AvatarFromPhotoDialogPresenter& Open()
    {
        Push<AvatarFromPhotoDialogScreen>();
        Pass(0.5);
        return *parent.FindBelow<AvatarFromPhotoDialogPresenter>();
    }

    Jobs jobs{1};
    Studio studio;
    std::shared_ptr<Scope> scope;
    SceneObject& parent = scenes.Active().AddObject("Screens");
    std::vector<SharedList<std::byte>> photos;
    DisposableHandle subscription =
        bus.Subscribe<CreateAvatarFromPNG>([this](const auto& message) { photos.push_back(message.textureData); });
};

TEST_F(PhotoDialogTest, APhonesPhotoIsUprightWhereItIsSeenAndWhereItIsSent)
{
    studio.devices = {{"back"}, {"front", true}};
    studio.frame = Flag(64, 48, 90);
    auto& dialog = Open();
    EXPECT_THAT(studio.opened, ElementsAre("front"));
    // After the rotation, the frame's upper edge is on the right. Front cameras are mirrored, so here it is on the
    // left.
    const SceneObject& image = dialog.cameraImage->Object();
    const Vector3 middle = image.WorldPosition();
    const Vector3 upper = image.ToWorld({0, 1, 0});
    EXPECT_LT(upper.x, middle.x - 0.1F);
    EXPECT_NEAR(upper.y, middle.y, 0.01F);

    const Log::Capture log;
    dialog.TakePhotoClicked();
    dialog.SubmitPhotoClicked();
    Pass(0.1);
    ASSERT_EQ(photos.size(), 1);
    const auto& bytes = *photos[0];
    const Pixels photo = DecodeImage({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, "the photo");
    EXPECT_EQ(photo.width, 48);
    EXPECT_EQ(photo.height, 64);
    EXPECT_EQ(photo.rgba[0], 0) << "blue on the left";
    EXPECT_EQ(photo.rgba[std::size_t{47} * 4], 255) << "red on the right";
}

TEST_F(PhotoDialogTest, ThePreviewFitsItsFrame)
{
    studio.devices = {{"camera"}};
    studio.frame = Flag(64, 48, 0);
    const auto& dialog = Open();
    const SceneObject& image = dialog.cameraImage->Object();
    const Vector2 frame = image.Parent()->Size();
    EXPECT_EQ(image.Size(), (Vector2{frame.x, frame.x * 0.75F}));
    studio.frame = Flag(48, 64, 270);
    Pass(0.1);
    EXPECT_NEAR(image.Size().y, frame.x, 0.01F) << "which lies on its side";
}

TEST_F(PhotoDialogTest, NobodySendsWhatHeHasntSeen)
{
    studio.devices = {{"camera"}};
    studio.frame = Flag(4, 4, 0);
    auto& dialog = Open();
    dialog.ChangeCameraClicked();
    EXPECT_EQ(studio.opened.size(), 1) << "there is no other one";
    dialog.TakePhotoClicked();
    EXPECT_FALSE(dialog.takePhotoButtons->IsActive());

    const CameraDevice picture{.name = "Me.jpg", .isPicture = true};
    studio.devices.push_back(picture);
    studio.added.OnNext(picture);
    EXPECT_EQ(studio.opened.back(), "Me.jpg");
    EXPECT_TRUE(dialog.changeCamera->IsActive());
    EXPECT_FALSE(dialog.confirmationButtons->IsActive());
    dialog.ChangeCameraClicked();
    EXPECT_EQ(studio.opened.back(), "camera");
}

TEST_F(PhotoDialogTest, TheFirstPhotoWaitsUntilTheCameraHasStarted)
{
    studio.devices = {{"camera"}};
    auto& dialog = Open();
    dialog.TakePhotoClicked();
    EXPECT_TRUE(dialog.takePhotoButtons->IsActive());
    studio.frame = Flag(4, 4, 0);
    Pass(0.1);
    dialog.TakePhotoClicked();
    EXPECT_TRUE(dialog.confirmationButtons->IsActive());
}

TEST_F(PhotoDialogTest, AsksForAPictureWhenTheCameraGoes)
{
    studio.devices = {{"camera"}};
    studio.frame = Flag(4, 4, 0);
    auto& dialog = Open();
    EXPECT_FALSE(dialog.noCamera->IsActive());
    studio.hasFailed = true;
    Pass(0.1);
    EXPECT_TRUE(dialog.noCamera->IsActive());
    EXPECT_FALSE(dialog.cameraImage->Object().IsActive());
    dialog.SubmitPhotoClicked();
    EXPECT_THAT(photos, ElementsAre(nullptr)) << "its last picture isn't seen any more";
}

TEST_F(PhotoDialogTest, WithoutACameraThereIsNoPhoto)
{
    auto& dialog = Open();
    EXPECT_TRUE(dialog.noCamera->IsActive());
    EXPECT_TRUE(dialog.takePhoto->Find<Button>()->IsInteractive());
    dialog.TakePhotoClicked();
    EXPECT_TRUE(dialog.confirmationButtons->IsActive());
    dialog.SubmitPhotoClicked();
    EXPECT_THAT(photos, ElementsAre(nullptr));
}

} // namespace
} // namespace ZUB
