#include "views/main/avatar/AvatarFromPhotoDialog.h"

#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/drawing/Image.h"
#include "platform/frame/Background.h"
#include "platform/pixels/Pixels.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

constexpr float k_side = 180; // width of buttons with pictures

void AvatarFromPhotoDialogPresenter::OnCreate() { _previewSize = cameraImage->Object().Size(); }

void AvatarFromPhotoDialogPresenter::OnPresent(NodeGroupComposer&, const PresentedScreen& screen)
{
    _cameras = screen.scope->Resolve<ICameras>();
    _jobs = screen.scope->Resolve<Jobs>();
    _added = _cameras->Added().Subscribe([view = Ref(*this)](const CameraDevice& device) {
        if (view)
            view->UseAdded(device);
    });
    _devices = _cameras->Devices();
    if (const int first = FirstCamera(_devices); first >= 0)
        Start(_devices[static_cast<std::size_t>(first)]);
    Show(Page::Preview);
}

void AvatarFromPhotoDialogPresenter::Show(Page page)
{
    takePhotoButtons->SetActive(page == Page::Preview);
    const bool canChange = _devices.size() > 1;
    changeCamera->SetActive(canChange);
    takePhoto->SetOffsets({k_side + Space::usual, 0}, {canChange ? -k_side - Space::usual : 0, 0});
    confirmationButtons->SetActive(page == Page::Review);
    sending->SetActive(page == Page::Sending);
}

void AvatarFromPhotoDialogPresenter::Stop()
{
    _feed.reset();
    _frame = nullptr;
    cameraImage->Object().SetActive(false);
    noCamera->SetActive(true);
}

void AvatarFromPhotoDialogPresenter::Start(const CameraDevice& device)
{
    Stop(); // closes the old camera first: some devices can only be opened once
    _device = device.name;
    _feed = _cameras->Open(device.name, static_cast<int>(_previewSize.x), static_cast<int>(_previewSize.y));
    cameraHorizontalFlip->SetLocalScale({device.isFrontFacing ? -1.0F : 1.0F, 1, 1});
    noCamera->SetActive(!_feed);
}

// Switches to a camera that was just plugged in. A photo that was already taken is discarded: the player has to take a
// new one.
void AvatarFromPhotoDialogPresenter::UseAdded(const CameraDevice& device)
{
    _devices = _cameras->Devices();
    Start(device);
    Show(Page::Preview);
}

void AvatarFromPhotoDialogPresenter::OnUpdate()
{
    if (!_feed || !takePhotoButtons->IsSwitchedOn())
        return;
    if (_feed->HasFailed())
        return Stop();
    auto frame = _feed->TakeFrame();
    if (!frame)
        return;
    _frame = std::move(frame);
    const Vector2 size{static_cast<float>(_frame->pixels->width), static_cast<float>(_frame->pixels->height)};
    const bool isAside = _frame->rotation % 180 != 0;
    const Vector2 upright = isAside ? Vector2{size.y, size.x} : size;
    const float scale = std::min(_previewSize.x / upright.x, _previewSize.y / upright.y);
    SceneObject& image = cameraImage->Object();
    image.SetActive(true);
    image.SetSize(size * scale);
    image.SetLocalScale({1, _frame->isVerticallyMirrored ? -1.0F : 1.0F, 1});
    image.SetLocalRotation(Quaternion::FromDegrees({0, 0, static_cast<float>(-_frame->rotation)}));
    cameraImage->SetTexture(_frame->texture);
}

void AvatarFromPhotoDialogPresenter::ChangeCameraClicked()
{
    Click();
    if (_devices.size() < 2)
        return;
    const auto current = std::ranges::find(_devices, _device, &CameraDevice::name);
    const auto next = static_cast<std::size_t>(current - _devices.begin() + 1) % _devices.size();
    Start(_devices[next]);
}

void AvatarFromPhotoDialogPresenter::TakePhotoClicked()
{
    Click();
    if (_feed && !_frame) // the camera is still starting
        return;
    if (_feed)
        _feed->SetPlaying(false);
    Show(Page::Review);
}

void AvatarFromPhotoDialogPresenter::RetakePhotoClicked()
{
    Click();
    if (_feed)
        _feed->SetPlaying(true);
    Show(Page::Preview);
}

void AvatarFromPhotoDialogPresenter::SubmitPhotoClicked()
{
    Click();
    if (!_frame)
        return Publish(CreateAvatarFromPNG{});
    Show(Page::Sending);
    Log::Info("Taking photo...");
    Log::Info(Format(
        "Camera Texture Size: {0}x{1}, Rotation: {2}, Horizontally Mirrored: {3}, Vertically Mirrored: {4}",
        _frame->pixels->width, _frame->pixels->height, _frame->rotation, cameraHorizontalFlip->LocalScale().x < 0,
        _frame->isVerticallyMirrored));
    Encode(*this, Frames(), *_jobs, _frame).Forget();
}

Task<> AvatarFromPhotoDialogPresenter::Encode(
    Ref<AvatarFromPhotoDialogPresenter> view, FrameLoop& frames, Jobs& jobs, std::shared_ptr<const CameraFrame> frame)
{
    CreateAvatarFromPNG photo;
    try
    {
        photo.textureData = co_await RunInBackground(frames, jobs, [frame] { return EncodePhoto(*frame); });
    }
    catch (const std::exception& failure)
    {
        // The photo is published without data, which opens an error dialog.
        Log::Error("The photo can't be used: " + std::string(failure.what()));
    }
    if (!view || view->_frame != frame)
        co_return; // the picture has changed meanwhile
    view->Show(Page::Review);
    view->Publish(std::move(photo));
}

AvatarFromPhotoDialogPresenter& BuildAvatarFromPhotoDialog(SceneObject& root)
{
    constexpr Vector2 k_preview{810, 1080};
    constexpr float k_edge = 48;
    auto& view = AddScreen<AvatarFromPhotoDialogPresenter>(root);
    root.Add<Touchable>(); // blocks touches on the screen below
    AddBackdrop(root, Area::avatar);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    SceneObject& content = safe.AddChild("Content", Centre(k_preview.x + 2 * k_edge, k_preview.y + 348).Down(30));
    view.content = content;
    AddPanel(content, Fill());

    Plate& frame = AddPanel(
        content, At({0.5F, 1}, k_preview.x, k_preview.y).Down(84),
        {.fill = Area::avatar.ground, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::touch});
    view.noCamera = AddText(frame, Fill().Inset(80, 0), Type::strong, "avatar.no-camera").Object();
    SceneObject& seen = frame.Object().AddChild("Seen", Fill().Inset(Line::touch, Line::touch));
    seen.Add<Mask>();
    view.cameraHorizontalFlip = seen.AddChild("Mirror", Centre(k_preview.x, k_preview.y));
    view.cameraImage = view.cameraHorizontalFlip->AddChild("Picture", Centre(k_preview.x, k_preview.y)).Add<RawImage>();
    view.cameraImage->SetTakesTouches(false);
    view.cameraImage->Object().SetActive(false);

    Plate& banner = AddPanel(
        content, At({0, 1}, 560, 112).Left(12).Up(40),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    Text& title = AddText(banner, Fill().Inset(44, 0), Type::heading.Left(), "avatar.photo");
    title.SetWraps(false);
    title.SetSmallestSize(Type::small.size);

    const auto addRow = [&](const char* name) -> SceneObject& {
        return content.AddChild(name, Bottom(Space::touch).Inset(k_edge, 0).Up(60));
    };
    const auto addIcon = [](const Button& button, const char* picture) {
        AddPicture(FaceOf(button), Centre(92, 92), picture).SetColor(Palette::ink);
    };
    SceneObject& preview = addRow("Preview");
    view.takePhotoButtons = preview;
    LabelOf(AddButton(preview, At({0, 0.5F}, k_side, Space::touch), Look::quiet, "", Publish<BackMessage>(view)))
        .SetText("X");
    view.takePhoto = AddButton(
        preview, Fill(), Look::primary, "avatar.take-photo",
        Call<&AvatarFromPhotoDialogPresenter::TakePhotoClicked>(view));
    Button& change = AddButton(
        preview, At({1, 0.5F}, k_side, Space::touch), Look::quiet, "",
        Call<&AvatarFromPhotoDialogPresenter::ChangeCameraClicked>(view));
    addIcon(change, "wardrobe/Swap");
    view.changeCamera = change;

    SceneObject& review = addRow("Review");
    view.confirmationButtons = review;
    constexpr float k_again = 330;
    AddButton(
        review, At({0, 0.5F}, k_again, Space::touch), Look::quiet, "avatar.retake-photo",
        Call<&AvatarFromPhotoDialogPresenter::RetakePhotoClicked>(view));
    AddButton(
        review, {{0, 0}, {1, 1}, {1, 0.5F}, {}, {-k_again - Space::usual, 0}}, Look::primary, "avatar.use-photo",
        Call<&AvatarFromPhotoDialogPresenter::SubmitPhotoClicked>(view));

    SceneObject& wait = addRow("Sending");
    view.sending = wait;
    for (const auto& dot : AddLoading(wait, Centre(240, 60)).images)
        dot->SetColor(Palette::ink);
    return view;
}

} // namespace ZUB
