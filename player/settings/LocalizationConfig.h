#pragma once

#include "platform/localization/Localization.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <memory>
#include <string_view>

namespace ZUB
{

class IMessageBusSubscriber;

class ILocalizationConfig
{
public:
    virtual ~ILocalizationConfig() = default;
    virtual const std::shared_ptr<const Platform::Locale>& GetCurrentLocale() const = 0;
    // Ignores unknown codes.
    virtual void SetLocale(std::string_view localeCode) = 0;
    // PreviousLocale and NextLocale wrap around at the ends of the list.
    virtual void PreviousLocale() = 0;
    virtual void NextLocale() = 0;
};

class IObservableLocalizationConfig
{
public:
    using LocaleList = Platform::SharedList<std::shared_ptr<const Platform::Locale>>;

    virtual ~IObservableLocalizationConfig() = default;
    virtual const SharedValue<LocaleList>& Locales() const = 0;
    virtual const SharedValue<std::shared_ptr<const Platform::Locale>>& CurrentLocale() const = 0;
};

// Publishes the current language as a SharedValue. Also follows changes that are made in Localization directly.
class LocalizationConfig final : public Propagator::ModelBase,
                                 public ILocalizationConfig,
                                 public IObservableLocalizationConfig
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IMessageBusSubscriber, Platform::Localization>;
    LocalizationConfig(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
        Platform::Localization& localization);

    const std::shared_ptr<const Platform::Locale>& GetCurrentLocale() const override;
    void SetLocale(std::string_view localeCode) override;
    void PreviousLocale() override;
    void NextLocale() override;

    const SharedValue<LocaleList>& Locales() const override { return _locales.Value(); }
    const SharedValue<std::shared_ptr<const Platform::Locale>>& CurrentLocale() const override
    {
        return _currentLocale.Value();
    }

private:
    Platform::Localization& _localization;
    Field<LocaleList> _locales;
    Field<std::shared_ptr<const Platform::Locale>> _currentLocale;
};

} // namespace ZUB
