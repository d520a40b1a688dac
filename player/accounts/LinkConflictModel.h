#pragma once

#include "platform/localization/LocalizedString.h"
#include "player/accounts/BackendLinks.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <memory>

namespace ZUB
{

class ILinkConflictModel
{
public:
    virtual ~ILinkConflictModel() = default;
    virtual void SetConflictAccountData(ZUB::ConflictAccountData data) = 0;
};

class IObservableLinkConflictModel
{
public:
    using Account = std::shared_ptr<const ZUB::ConflictAccountData>;

    virtual ~IObservableLinkConflictModel() = default;
    virtual const SharedValue<Account>& ConflictAccountData() const = 0; // null at first
};

// The other account, for the dialog that shows it beside the player's own.
class LinkConflictModel final : public Propagator::ModelBase,
                                public ILinkConflictModel,
                                public IObservableLinkConflictModel
{
public:
    using ModelBase::ModelBase;

    void SetConflictAccountData(ZUB::ConflictAccountData data) override
    {
        _account.Set(std::make_shared<const ZUB::ConflictAccountData>(std::move(data)));
    }
    const SharedValue<Account>& ConflictAccountData() const override { return _account.Value(); }

private:
    Field<Account> _account{*this};
};

// What the dialog shows besides the other account. Whoever opens the dialog passes this to it.
struct LinkConflictDialogViewData
{
    std::shared_ptr<Platform::LocalizedString> platform; // the identity provider's name
};

} // namespace ZUB
