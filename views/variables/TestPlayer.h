#pragma once

#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TimeProvider.h"
#include "framework/screens/TrainingInfoModel.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "services/BackendRecords.h"
#include "views/binding/TestView.h"

namespace ZUB
{

// For tests: a view whose screen has a player's models. The time is noon on New Year's Day.
struct TestPlayer : TestView
{
    TestPlayer()
    {
        frames.SetUtcNow(std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(12));
        time.Tick();
        titleData.LoadTitleData({{"AccelerationSecondsPerHC", "60"}, {"ProgressionData", R"({
                 "PlayerProgression": {"LevelOffset": 1, "LevelUpRequirements": [{"XP": 100}, {"XP": 200}, {"XP": 300}]},
                 "CardProgression": {"Rare": {"LevelOffset": 3, "LevelUpInfos": [{"Amount": 10, "Cost": 50, "XP": 6}]}}
             })"}});
        catalog.LoadCatalog(
            {{.itemClass = "Card", .itemId = "EnergyBall", .customData = R"({"Rarity": "Rare"})"},
             {.itemClass = "Training", .itemId = "TrainingShort", .customData = R"({"DurationInSeconds": 3600})"}});
    }
    ~TestPlayer() override
    {
        Hide();
        for (Propagator::ModelBase* model :
             std::initializer_list<Propagator::ModelBase*>{&player, &inventory, &time, &trainer, &trainingInfo})
            model->Dispose();
    }

    // Registers the models in the screen's scope.
    void Register(Platform::ScopeBuilder& builder)
    {
        builder.RegisterInstance(std::ref(player)).As<IObservablePlayerData>();
        builder.RegisterInstance(std::ref(titleData)).As<IObservableTitleData>();
        builder.RegisterInstance(std::ref(catalog)).As<IObservableTitleCatalog>();
        builder.RegisterInstance(std::ref(inventory)).As<IObservablePlayerInventory>();
        builder.RegisterInstance(std::ref(time)).As<IObservableTimeProvider>();
        builder.RegisterInstance(std::ref(trainer)).As<IObservableSelectTrainerModel>();
        builder.RegisterInstance(std::ref(trainingInfo)).As<IObservableTrainingInfoModel>();
    }

    void Wait(double seconds)
    {
        Frame(seconds);
        time.Tick();
        Pass();
    }

    static constexpr Propagator::PriorityInterval k_models{1000, 9000};
    TitleData titleData;
    TitleCatalog catalog;
    PlayerData player{graph.graph, k_models, frames};
    PlayerInventory inventory{graph.graph, k_models};
    TimeProvider time{graph.graph, k_models, frames};
    SelectTrainerModel trainer{graph.graph, k_models};
    TrainingInfoModel trainingInfo{graph.graph, k_models};
};

} // namespace ZUB
