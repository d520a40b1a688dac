#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

enum class FriendsListSortingOption
{
    Status,
    Trophies,
    Level,
    Name,
    Count,
};

class IFriendsListModel
{
public:
    virtual ~IFriendsListModel() = default;
    virtual void GoToNextSortingOption() = 0;
    virtual void GoToPreviousSortingOption() = 0;
};

class IObservableFriendsListModel
{
public:
    virtual ~IObservableFriendsListModel() = default;
    virtual const SharedValue<FriendsListSortingOption>& SortingOption() const = 0;
};

class FriendsListModel final : public Propagator::ModelBase,
                               public IFriendsListModel,
                               public IObservableFriendsListModel
{
public:
    using ModelBase::ModelBase;

    void GoToNextSortingOption() override { Go(1); }
    void GoToPreviousSortingOption() override { Go(k_count - 1); }

    const SharedValue<FriendsListSortingOption>& SortingOption() const override { return _sortingOption.Value(); }

private:
    static constexpr int k_count = static_cast<int>(FriendsListSortingOption::Count);

    void Go(int steps)
    {
        const int option = (static_cast<int>(_sortingOption.Get()) + steps) % k_count;
        _sortingOption.Set(static_cast<FriendsListSortingOption>(option));
    }

    Field<FriendsListSortingOption> _sortingOption{*this};
};

} // namespace ZUB
