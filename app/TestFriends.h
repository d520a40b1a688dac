#pragma once

#include "app/TestApp.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/MessageModel.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IZUBApi.h"
#include "player/settings/QualityConfig.h"
#include "services/BackendClient.h"

#include <gtest/gtest.h>

namespace ZUB
{

// For tests: two friends on one machine, each with the friends list open. Bela's client has no views.
class TestFriends
{
public:
    // Replaces registrations in a player's client.
    using Registrations = std::function<void(Platform::ScopeBuilder&, const std::string& playerId)>;

    explicit TestFriends(Registrations registrations = [](auto&, const auto&) {})
    {
        annasApp.registrations = [=, this](auto& builder) { registrations(builder, annasId); };
        annasApp.Open("a");
        belasGame.emplace(
            annasApp.frames,
            GameSettings{
                .dataFolder = annasApp.folder.File("game"),
                .device = "b",
                .isStepped = true,
                .economyFolder = k_testEconomy},
            [&](Platform::ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(_graphics)).As<IGraphicsDevice>();
                registrations(builder, belasId);
            });
        annasApp.Pass(3);
        annasId = Anna().Root().Resolve<BackendClient>()->PlayerId();
        belasId = Bela().Root().Resolve<BackendClient>()->PlayerId();

        const auto added = Find<IZUBAppApi>(Anna())->AddFriend(belasId);
        annasApp.Pass(0.1);
        EXPECT_TRUE(added.Result());
        for (Game* game : {&Anna(), &Bela()})
        {
            Find<IFriendsSystemNodeGroup>(*game); // creates the friends system, because without views nothing else does
            Find<IFriendsSystemModel>(*game)->SetDirty();
            Publish(*game, RejectMessage()); // declines the tutorial
            Publish(*game, OpenFriendsListMessage());
        }
    }

    Game& Anna() { return *annasApp.game; }
    Game& Bela() { return *belasGame; }

    template <typename TMessage>
    void Publish(Game& game, TMessage message)
    {
        game.Root().Resolve<IMessageBusPublisher>()->Publish(std::move(message));
        annasApp.Pass(0.5);
    }

    // Resolves a T from the top screen's scope.
    template <typename T>
    static std::shared_ptr<T> Find(Game& game)
    {
        return TopScreen(game)->Container()->Resolve<T>();
    }
    static std::string Screen(Game& game) { return std::string(TopScreen(game)->ControllerType().Name()); }
    static std::string Toast(Game& game)
    {
        return game.Root().Resolve<IObservableMessageModel>()->Message()->GetSilently().value_or("");
    }

private:
    struct NoGraphics final : IGraphicsDevice
    {
        int MemoryMegabytes() const override { return 0; }
        void SetSamples(int) override {}
        void SetRenderScale(float) override {}
        void SetShadows(const Shadows&) override {}
    };

    static std::shared_ptr<const IScreenInstanceData> TopScreen(Game& game)
    {
        return game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently()->back();
    }

    NoGraphics _graphics;

public:
    std::string annasId; // set once both players are signed in
    std::string belasId;
    TestApp annasApp;
    std::optional<Game> belasGame;
};

} // namespace ZUB
