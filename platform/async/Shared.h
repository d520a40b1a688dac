#pragma once

#include <cstdint>
#include <utility>

namespace Platform::Detail
{

// Intrusive reference counting. Not atomic, hence cheaper than std::shared_ptr, but for the main thread only.
class RefCounted
{
public:
    virtual ~RefCounted() = default;
    RefCounted(const RefCounted&) = delete;
    RefCounted& operator=(const RefCounted&) = delete;

    void AddHolder() { ++_holders; }
    void RemoveHolder()
    {
        if (--_holders == 0)
            delete this;
    }
    bool HasOneHolder() const { return _holders == 1; }

protected:
    RefCounted() = default;

private:
    std::uint32_t _holders = 0;
};

template <typename T>
class Shared
{
public:
    Shared() = default;
    explicit Shared(T* object) : _object(object)
    {
        if (_object)
            _object->AddHolder();
    }
    Shared(const Shared& other) : Shared(other._object) {}
    Shared(Shared&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    Shared& operator=(Shared other) noexcept
    {
        std::swap(_object, other._object);
        return *this;
    }
    ~Shared()
    {
        if (_object)
            _object->RemoveHolder();
    }

    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object != nullptr; }
    friend bool operator==(const Shared&, const Shared&) = default;

private:
    T* _object = nullptr;
};

} // namespace Platform::Detail
