#pragma once

#include <string>

// clang-format off
namespace ZUB
{

struct OpenTrainingInfoMessage { std::string trainingItemInstanceId; };
struct OpenSelectTrainerMessage {};
struct ChangeTrainerMessage { std::string trainerItemId; };
struct IncreaseTrainerCountMessage {};
struct DecreaseTrainerCountMessage {};

struct StartSelectedTrainingMessage {};
struct CompleteSelectedTrainingMessage { bool isInstant; int accelerationHC; }; // accelerationHC: hard currency to pay
struct WatchAdMessage { std::string trainingItemInstanceId; };

} // namespace ZUB
