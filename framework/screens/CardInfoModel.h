#pragma once

#include "framework/messaging/CardInfoTabs.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class ICardInfoModel
{
public:
    virtual ~ICardInfoModel() = default;
    virtual std::optional<std::string> GetCardItemId() const = 0;
    virtual void SetCardItemId(std::string newCardItemId) = 0;
    virtual void GoToTab(CardInfoTabs tabType) = 0;
};

class IObservableCardInfoModel
{
public:
    virtual ~IObservableCardInfoModel() = default;
    virtual const SharedValue<std::optional<std::string>>& CardItemId() const = 0;
    virtual const SharedValue<bool>& IsShowingPreview() const = 0;
    virtual const SharedValue<CardInfoTabs>& CurrentInfoEntriesTab() const = 0;
};

// The state of the card info screen. IsShowingPreview is always false so far.
class CardInfoModel final : public Propagator::ModelBase, public ICardInfoModel, public IObservableCardInfoModel
{
public:
    using ModelBase::ModelBase;

    std::optional<std::string> GetCardItemId() const override { return _cardItemId.Get(); }
    void SetCardItemId(std::string newCardItemId) override { _cardItemId.Set(std::move(newCardItemId)); }
    void GoToTab(CardInfoTabs tabType) override { _currentInfoEntriesTab.Set(tabType); }

    const SharedValue<std::optional<std::string>>& CardItemId() const override { return _cardItemId.Value(); }
    const SharedValue<bool>& IsShowingPreview() const override { return _isShowingPreview.Value(); }
    const SharedValue<CardInfoTabs>& CurrentInfoEntriesTab() const override { return _currentInfoEntriesTab.Value(); }

private:
    Field<std::optional<std::string>> _cardItemId{*this};
    Field<bool> _isShowingPreview{*this};
    Field<CardInfoTabs> _currentInfoEntriesTab{*this};
};

} // namespace ZUB
