#include "app/TestApp.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Scenes.h"
#include "platform/stage/SkinRenderer.h"
#include "services/AvatarAddresses.h"
#include "services/AvatarServiceClient.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace ZUB
{
namespace
{

class AvatarTest : public testing::Test
{
protected:
    AvatarTest()
    {
        app.Open();
        app.Press("Reject"); // declines the tutorial
    }

    void OpenEditor()
    {
        app.Publish(OpenAvatarEditorMessage{});
        ASSERT_EQ(app.Screens(), "HomeScreen ReadyPlayerMeAvatarCreatorScreen");
    }
    void PutOn(AssetType type, const char* piece) { app.Publish(UpdateAvatarAssetMessage{type, piece}); }
    std::string Worn(AssetType type) const
    {
        const auto& assets = Avatar().assets;
        const auto found = assets.find(type);
        return found == assets.end() ? "" : found->second.value_or("");
    }
    const AvatarProperties& Avatar() const
    {
        return app.Find<IReadyPlayerMeAvatarCreatorModel>()->GetAvatarProperties();
    }
    std::string Address() const { return app.Find<IPlayerData>()->GetReadyPlayerMeUrl().value_or(""); }

    TestApp app;
};

TEST_F(AvatarTest, AHatIsWornOnceItIsSaved)
{
    OpenEditor();
    EXPECT_TRUE(Avatar().isDraft) << "a copy of the look that new players get";
    const std::string copied = Worn(AssetType::Outfit);
    EXPECT_NE(copied, "");
    app.Publish(ReadyPlayerMeAvatarCreatedMessage{});
    ASSERT_EQ(app.Screens(), "HomeScreen");

    OpenEditor();
    const std::string own = AvatarModelAddress(Avatar().id);
    EXPECT_EQ(Address(), own);
    EXPECT_FALSE(Avatar().isDraft);
    EXPECT_EQ(Worn(AssetType::Outfit), copied);

    const std::string bare = Worn(AssetType::Headwear);
    app.game->Root().Resolve<IMessageBusPublisher>()->Publish(UpdateAvatarAssetMessage{AssetType::Headwear, "Horns"});
    EXPECT_EQ(Worn(AssetType::Headwear), "Horns") << "at once";
    app.Pass(0.5);
    EXPECT_TRUE(Avatar().isDraft);

    app.Publish(BackMessage{});
    EXPECT_EQ(app.Find<DialogViewData>()->id, "AvatarEditorExitDialog");
    app.Press("Cancel");
    ASSERT_EQ(app.Screens(), "HomeScreen ReadyPlayerMeAvatarCreatorScreen");
    EXPECT_EQ(Worn(AssetType::Headwear), "Horns");
    app.Publish(BackMessage{});
    app.Publish(RejectMessage{});
    ASSERT_EQ(app.Screens(), "HomeScreen");

    OpenEditor();
    EXPECT_EQ(Worn(AssetType::Headwear), bare) << "what isn't saved is gone";
    PutOn(AssetType::Headwear, "Horns");
    app.Publish(BackMessage{});
    app.Publish(AcceptMessage{});
    ASSERT_EQ(app.Screens(), "HomeScreen");

    app.Open();
    app.Pass(3);
    OpenEditor();
    EXPECT_EQ(Address(), own);
    EXPECT_EQ(Worn(AssetType::Headwear), "Horns");
}

TEST_F(AvatarTest, WhileHeChangesTheFighterIsNeverGone)
{
    const auto isThere = [] {
        return std::ranges::any_of(Platform::Scenes::Current().Active().Objects(), [](const auto& object) {
            return object->template FindBelow<Platform::SkinRenderer>();
        });
    };
    app.Pass(3);
    ASSERT_TRUE(isThere());
    int frames = 0;
    int without = 0;
    const auto watch = app.frames.On(Platform::FrameEvent::Layout, [&] {
        ++frames;
        without += !isThere();
    });
    app.Press("AvatarEditor");
    app.Press("HeadCategoryGroup");
    app.Press("Category headwear");
    app.Press("Asset Cap");
    app.Press("ChangeGender");
    app.Press("OutfitCategoryGroup");
    app.Press("ReadyPlayerMeAvatarCreated");
    app.Press("Friends");
    app.Press("Rankings");
    EXPECT_GT(frames, 200);
    EXPECT_EQ(without, 0);
}

TEST_F(AvatarTest, ALookIntoTheEditorChangesNobody)
{
    const auto ask = [this](const std::string& address) {
        const auto answer = app.game->Root().Resolve<AvatarServiceClient>()->Send({.address = address});
        app.Pass(0.1);
        return answer.IsCompleted() ? answer.Result() : "";
    };
    for (int i = 0; i < 5; ++i)
    {
        const std::string original = AvatarModelAddress("DefaultAvatar" + std::to_string(i));
        const std::string model = ask(original);
        ASSERT_FALSE(model.empty());
        for (const bool isKept : {false, true})
        {
            (void)app.Find<IZUBGameApi>()->SetBattlerViewData(original);
            OpenEditor();
            app.Publish(BackMessage{});
            ASSERT_EQ(app.Find<DialogViewData>()->id, "AvatarEditorExitDialog") << "the copy isn't saved yet";
            if (isKept)
                app.Publish(AcceptMessage{});
            else
                app.Publish(RejectMessage{});
            ASSERT_EQ(app.Screens(), "HomeScreen");
            EXPECT_EQ(Address() != original, isKept);
            EXPECT_TRUE(ask(Address()) == model) << original;
        }
    }
}

TEST_F(AvatarTest, WhatTheServiceHasLostClosesNoEditor)
{
    OpenEditor();
    app.Publish(ReadyPlayerMeAvatarCreatedMessage{});
    const std::string avatars = app.folder.File("game/avatars/");
    const std::string lost = AvatarIdIn(Address());
    std::filesystem::remove_all(avatars + lost);
    OpenEditor();
    EXPECT_NE(Avatar().id, lost);
    EXPECT_NE(Worn(AssetType::Outfit), "");
    app.Publish(ReadyPlayerMeAvatarCreatedMessage{});

    const std::string worn = AvatarIdIn(Address());
    std::filesystem::remove_all(avatars + "users");
    OpenEditor();
    EXPECT_NE(Avatar().id, worn) << "a copy, for the service knows the player no longer";
}

TEST_F(AvatarTest, TenAvatarsAreNoReasonToStayOutside)
{
    for (int i = 0; i < 11; ++i)
    {
        (void)app.Find<IZUBGameApi>()->SetBattlerViewData(AvatarModelAddress("DefaultAvatar1"));
        OpenEditor();
        EXPECT_EQ(Worn(AssetType::BeardStyle), "Block");
        app.Publish(ReadyPlayerMeAvatarCreatedMessage{});
        ASSERT_EQ(app.Screens(), "HomeScreen") << i;
    }
}

TEST_F(AvatarTest, AShortFailureIsSatOut)
{
    OpenEditor();
    const std::string file = app.folder.File("game/avatars/" + Avatar().id + "/avatar.json");
    const auto breakDown = [&] { // replaces the file by a folder, which can't be read
        std::filesystem::rename(file, file + " hidden");
        std::filesystem::create_directory(file);
    };
    const auto recover = [&] {
        std::filesystem::remove(file);
        std::filesystem::rename(file + " hidden", file);
    };
    const auto isChanging = [this] {
        return app.Find<IObservableReadyPlayerMeAvatarCreatorModel>()->IsChanging()->GetSilently();
    };

    breakDown();
    PutOn(AssetType::Headwear, "Horns");
    app.Pass(3);
    EXPECT_TRUE(isChanging());
    recover();
    app.Pass(1);
    EXPECT_FALSE(isChanging());
    ASSERT_EQ(app.Screens(), "HomeScreen ReadyPlayerMeAvatarCreatorScreen");
    EXPECT_EQ(Worn(AssetType::Headwear), "Horns");

    breakDown();
    app.Publish(BackMessage{});
    app.Publish(AcceptMessage{});
    EXPECT_EQ(app.Screens(), "HomeScreen ReadyPlayerMeAvatarCreatorScreen") << "no dialog with dead buttons";
    EXPECT_TRUE(isChanging());
    recover();
    app.Pass(1);
    ASSERT_EQ(app.Screens(), "HomeScreen");

    OpenEditor();
    breakDown();
    PutOn(AssetType::Headwear, "Cap");
    app.Publish(BackMessage{});
    EXPECT_EQ(app.Find<DialogViewData>()->id, "AvatarEditorExitDialog") << "whoever has enough may go";
    app.Publish(RejectMessage{});
    ASSERT_EQ(app.Screens(), "HomeScreen");
    recover();

    // Replaces the folder with the list of avatars by a file, so that the list can't be read, either.
    std::filesystem::rename(app.folder.File("game/avatars/users"), app.folder.File("game/users"));
    std::ofstream(app.folder.File("game/avatars/users")) << "no folder";
    app.Publish(OpenAvatarEditorMessage{});
    EXPECT_TRUE(isChanging());
    app.Publish(BackMessage{});
    EXPECT_EQ(app.Screens(), "HomeScreen");
}

TEST_F(AvatarTest, AnOutfitAndSingleClothesTakeTurns)
{
    OpenEditor();
    PutOn(AssetType::Top, "Shirt");
    EXPECT_EQ(Worn(AssetType::Outfit), "");
    PutOn(AssetType::Costume, "Sailor");
    EXPECT_EQ(Worn(AssetType::Outfit), "Sailor");
    EXPECT_EQ(Worn(AssetType::Top), "");

    std::string shapes = Worn(AssetType::BodyShape);
    for (int i = 0; i < 4; i++)
    {
        app.Publish(ChangeBodyShapeMessage{});
        shapes += " " + Worn(AssetType::BodyShape);
    }
    EXPECT_NE((shapes + shapes).find("average athletic heavyset plussize"), std::string::npos) << shapes;

    const OutfitGender gender = Avatar().gender;
    app.Publish(ChangeGenderMessage{});
    EXPECT_NE(Avatar().gender, gender);
    app.Publish(ChangeGenderMessage{});
    EXPECT_EQ(Avatar().gender, gender);

    app.Publish(SetAvatarCreatorCategoryMessage{AssetType::BeardStyle});
    app.Publish(ChangeGenderMessage{});
    app.Publish(ChangeGenderMessage{});
    EXPECT_EQ(
        app.Find<IObservableReadyPlayerMeAvatarCreatorModel>()->SelectedCategory()->GetSilently(), AssetType::FaceShape)
        << "women are offered no beards";
}

TEST_F(AvatarTest, NobodyTakesAPhotoWhoHasJustLeft)
{
    OpenEditor();
    app.Publish(ReadyPlayerMeAvatarCreatedMessage{});
    OpenEditor(); // the avatar is saved, so no dialog asks before leaving
    app.game->Root().Resolve<IMessageBusPublisher>()->Publish(BackMessage{});
    app.Pass(0.01);
    app.Publish(TakePhotoMessage{});
    EXPECT_EQ(app.Screens(), "HomeScreen");
}

TEST_F(AvatarTest, APhotoGivesSkinAndHair)
{
    OpenEditor();
    app.Publish(TakePhotoMessage{});
    ASSERT_TRUE(app.Screens().ends_with("AvatarFromPhotoDialogScreen")) << app.Screens();

    app.Publish(CreateAvatarFromPNG{});
    EXPECT_EQ(app.Find<DialogViewData>()->id, "FailedToCreateAvatarFromPhotoDialog") << "there was no camera";
    app.Publish(AcceptMessage{});
    ASSERT_TRUE(app.Screens().ends_with("AvatarFromPhotoDialogScreen")) << app.Screens();

    Platform::Pixels photo{60, 80, {}};
    for (int i = 0; i < photo.width * photo.height; i++)
        photo.rgba.insert(photo.rgba.end(), {0x4A, 0x28, 0x18, 255});
    const std::string png = Platform::EncodePng(photo);
    const auto bytes = std::as_bytes(std::span(png));
    app.Publish(CreateAvatarFromPNG{Platform::MakeSharedList(std::vector(bytes.begin(), bytes.end()))});
    ASSERT_EQ(app.Screens(), "HomeScreen ReadyPlayerMeAvatarCreatorScreen");
    EXPECT_EQ(Worn(AssetType::SkinColor), "7");
    EXPECT_TRUE(Avatar().isDraft);
}

} // namespace
} // namespace ZUB
