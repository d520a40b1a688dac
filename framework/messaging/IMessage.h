#pragma once

#include "platform/base/TypeName.h"

#include <memory>
#include <type_traits>
#include <utility>

namespace ZUB
{

// What can be published: a plain struct. It is passed on by its exact type and read by everyone, changed by nobody.
template <typename T>
concept PlainMessage = std::is_class_v<T> && std::is_aggregate_v<T>;

// A message whose type is known only at run time.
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

    // A message is gone after its delivery: whoever needs it longer takes a copy.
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
