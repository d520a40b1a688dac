#pragma once

#include "platform/base/TypeName.h"

#include <memory>
#include <type_traits>
#include <utility>

namespace ZUB
{

// What can be published: any aggregate. It is dispatched by its exact type, and handlers can't change it.
template <typename T>
concept PlainMessage = std::is_class_v<T> && std::is_aggregate_v<T>;

// A type-erased message.
class IMessage
{
public:
    virtual ~IMessage() = default;
    IMessage(const IMessage&) = delete;
    IMessage& operator=(const IMessage&) = delete;

    Platform::TypeId Type() const { return _type; }

    // Null unless the message is exactly a T.
    template <PlainMessage T>
    const T* As() const
    {
        return _type == Platform::TypeId::Of<T>() ? static_cast<const T*>(_content) : nullptr;
    }

    // A message is destroyed after its delivery: handlers that need it longer take a copy.
    virtual std::shared_ptr<const IMessage> Copy() const = 0;

protected:
    IMessage(Platform::TypeId type, const void* content) : _type(type), _content(content) {}

private:
    Platform::TypeId _type;
    const void* _content;
};

template <typename T>
class Message final : public IMessage
{
public:
    explicit Message(T message) : IMessage(Platform::TypeId::Of<T>(), &_message), _message(std::move(message)) {}

    std::shared_ptr<const IMessage> Copy() const override { return std::make_shared<Message>(_message); }

private:
    const T _message;
};

} // namespace ZUB
