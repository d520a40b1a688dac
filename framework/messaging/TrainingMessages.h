#pragma once

#include <string>

// clang-format off
namespace ZUB
{

struct OpenTrainingInfoMessage { std::string TrainingItemInstanceId; };
struct OpenSelectTrainerMessage {};
struct ChangeTrainerMessage { std::string TrainerItemId; };
struct IncreaseTrainerCountMessage {};
struct DecreaseTrainerCountMessage {};

struct StartSelectedTrainingMessage {};
struct CompleteSelectedTrainingMessage { bool IsInstant; int AccelerationHC; }; // the hard currency to pay
struct WatchAdMessage { std::string TrainingItemInstanceId; };

} // namespace ZUB
