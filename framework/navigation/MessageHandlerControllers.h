// Controllers: objects that wait for the player's answer. A controller's class can also be the key of its screen.
#pragma once

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageHandlers.h"
#include "platform/async/Task.h"
#include "platform/container/Inject.h"

#include <functional>

namespace ZUB
{

template <typename TSignature>
class IController;

// The template argument is the signature of Run: IController<bool()> returns an answer, and
// IController<void(FacebookLoginResult)> takes an argument.
template <typename T, typename... Arguments>
class IController<T(Arguments...)>
{
public:
    virtual ~IController() = default;
    virtual Platform::Task<T> Run(Arguments... arguments, Platform::CancellationToken cancellation) = 0;
};

// Base of controllers that listen to the message bus.
template <typename T>
class ListeningControllerBase : public IController<T()>
{
public:
    using Dependencies = Platform::Inject<IMessageBusSubscriber>;
    explicit ListeningControllerBase(IMessageBusSubscriber& messageBusSubscriber)
        : _messageBusSubscriber(messageBusSubscriber)
    {}

protected:
    IMessageBusSubscriber& Bus() const { return _messageBusSubscriber; }

private:
    IMessageBusSubscriber& _messageBusSubscriber;
};

// Runs until a handler returns something other than T().
template <typename T, PlainMessage T0, PlainMessage T1>
class MessageHandlerControllerBase : public ListeningControllerBase<T>
{
public:
    using ListeningControllerBase<T>::ListeningControllerBase;

    Platform::Task<T> Run(Platform::CancellationToken cancellation) override
    {
        MessageHandlers<T> handlers;
        const auto handle = [this](const auto& message, Platform::CancellationToken token) {
            return this->OnHandleMessage(message, std::move(token));
        };
        handlers.template Add<T0>(handle).template Add<T1>(handle);
        for (;;)
        {
            T result = co_await HandleFirstMessage(this->Bus(), cancellation, handlers);
            if (result != T())
                co_return result;
        }
    }

protected:
    virtual Platform::Task<T> OnHandleMessage(T0 message, Platform::CancellationToken cancellation) = 0;
    virtual Platform::Task<T> OnHandleMessage(T1 message, Platform::CancellationToken cancellation) = 0;
};

// Runs until the handler returns true.
template <PlainMessage T0>
class MessageHandlerControllerVoidBase : public ListeningControllerBase<void>
{
public:
    using ListeningControllerBase<void>::ListeningControllerBase;

    Platform::Task<> Run(Platform::CancellationToken cancellation) override
    {
        MessageHandlers<bool> handlers;
        handlers.Add<T0>([this](const T0& message, Platform::CancellationToken token) {
            return OnHandleMessage(message, std::move(token));
        });
        while (!co_await HandleFirstMessage(Bus(), cancellation, handlers))
        {
        }
    }

protected:
    virtual Platform::Task<bool> OnHandleMessage(T0 message, Platform::CancellationToken cancellation) = 0;
};

// Handles only the first message, and returns the handler's result.
template <typename T, PlainMessage T0, PlainMessage T1>
class DialogControllerBase : public ListeningControllerBase<T>
{
public:
    using ListeningControllerBase<T>::ListeningControllerBase;

    Platform::Task<T> Run(Platform::CancellationToken cancellation) override
    {
        MessageHandlers<T> handlers;
        const auto handle = [this](const auto& message) { return this->OnHandleMessage(message); };
        handlers.template Add<T0>(handle).template Add<T1>(handle);
        return HandleFirstMessage(this->Bus(), std::move(cancellation), std::move(handlers));
    }

protected:
    virtual T OnHandleMessage(const T0& message) = 0;
    virtual T OnHandleMessage(const T1& message) = 0;
};

class ConfirmationDialogController final : public DialogControllerBase<bool, CancelMessage, AcceptMessage>
{
public:
    using DialogControllerBase::DialogControllerBase;

protected:
    bool OnHandleMessage(const CancelMessage&) override { return false; }
    bool OnHandleMessage(const AcceptMessage&) override { return true; }
};

// Runs the action if the dialog is accepted, and throws OperationCancelled if it isn't.
class ConfirmationControllerVoid final : public IController<void()>
{
public:
    using RunConfirmationDialogFlow = std::function<Platform::Task<bool>(Platform::CancellationToken)>;
    using WrappedActionVoid = std::function<Platform::Task<>(Platform::CancellationToken)>;

    ConfirmationControllerVoid(RunConfirmationDialogFlow runConfirmationDialogFlow, WrappedActionVoid wrappedAction)
        : _runConfirmationDialogFlow(std::move(runConfirmationDialogFlow)), _wrappedAction(std::move(wrappedAction))
    {}

    Platform::Task<> Run(Platform::CancellationToken cancellation) override
    {
        if (!co_await _runConfirmationDialogFlow(cancellation))
            throw Platform::OperationCancelled();
        co_await _wrappedAction(cancellation);
    }

private:
    RunConfirmationDialogFlow _runConfirmationDialogFlow;
    WrappedActionVoid _wrappedAction;
};

} // namespace ZUB
