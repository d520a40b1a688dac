#pragma once

#include "platform/base/Color.h"

#include <memory>
#include <string>

namespace Platform
{
class LocalizedString;
struct Sprite;
} // namespace Platform

// View data of everything that players can own, receive or buy, except cards, by the item's id. Views use a
// default-constructed object for items without a record. Templates are referenced by name.
//
// Records share their texts: before you set a text's variables, copy the text with CopyReference.
namespace ZUB
{

// The text with this key in the string table "Core".
std::shared_ptr<Platform::LocalizedString> CoreText(std::string entry);

struct TrainingViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName = CoreText("training-null.name");
    std::shared_ptr<Platform::LocalizedString> shortName = CoreText("training-null.short-name");
    std::shared_ptr<const Platform::Sprite> texture;
};

// One kind of reward that a training yields.
struct TrainingContentViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName;
    std::string amountStringFormat; // such as "x{0}", where {0} is the amount
    std::shared_ptr<const Platform::Sprite> texture;
};

struct TrainerViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName = CoreText("trainer-null.name");
    std::shared_ptr<const Platform::Sprite> texture;
};

// View data of anything that can be a reward: cards, trainers, trainings, products, and the currencies "Coins" and
// "Drops".
struct RewardViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName;
    std::shared_ptr<const Platform::Sprite> amountIcon;
    std::shared_ptr<Platform::LocalizedString> amountString; // contains {amount}, and for prices also {available}
    Platform::Color amountStringColor{0, 0, 0, 0};
    std::shared_ptr<const Platform::Sprite> texture;
    std::string rewardPresenter;
    std::string storeRewardPresenter;
};

// View data of a move set.
struct BasicStateSetMetagameViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName;
};

struct StoreSectionViewData
{
    std::shared_ptr<Platform::LocalizedString> title;
};

} // namespace ZUB
