#pragma once

#include "platform/base/Bin.h"
#include "platform/reactive/ReactiveDictionary.h"
#include "propagator/IValue.h"
#include "propagator/Node.h"

#include <map>
#include <memory>
#include <set>

namespace Propagator
{

// Publishes a dictionary to the graph. Writes can be read at once; readers are notified in the next pass: all of them
// if a key was added or removed, only the key's own readers if its value changed.
template <typename TKey, typename T>
class ReadOnlyValueMapNode final : public Node, public IValueMap<TKey, T>
{
public:
    using Source = std::shared_ptr<Platform::ReactiveDictionary<TKey, T>>;

    ReadOnlyValueMapNode(Propagator::NodeGraph& nodeGraph, Source source) : Node(nodeGraph), _source(std::move(source))
    {
        _changedSubscription = _source->ObserveChanged().Subscribe([this](const auto& change) { OnChanged(change); });
        _countSubscription = _source->ObserveCountChanged().Subscribe([this](int) {
            _marks.keyList = true;
            SetDirty();
        });
    }

    // Returns a new list at every call.
    Platform::SharedList<TKey> GetSilently() const override { return Platform::MakeSharedList(_source->Keys()); }
    T GetSilently(const TKey& key) const override
    {
        const T* value = _source->Find(key);
        return value ? *value : T();
    }

    Platform::Notifier* Changes() override { return &_changes; }
    Platform::Notifier& GetObservable(const TKey& key) override
    {
        auto& observable = _observables[key];
        if (!observable)
            observable = std::make_shared<KeyObservable>(*this, key);
        return *observable;
    }

    void Update() override
    {
        // Reset first: if observers change the dictionary now, the next run notifies of that.
        const Marks marks = std::exchange(_marks, {});
        try
        {
            NotifyObservers(marks);
        }
        catch (...)
        {
            _marks.Add(marks); // so that the next run notifies the observers that this one didn't reach
            throw;
        }
    }

    // After disposal, entries can still be read, and observers of single keys can still unsubscribe.
    void Dispose() override
    {
        _changedSubscription.Dispose();
        _countSubscription.Dispose();
        _changes.DropObservers();
        Node::Dispose();
    }

private:
    // Notifies the observers of one key. Exists only while the key has observers.
    class KeyObservable final : public Platform::Notifier
    {
    public:
        KeyObservable(ReadOnlyValueMapNode& map, const TKey& key) : _map(map), _key(key) {}

    private:
        void OnAbandoned() override
        {
            const auto self = _map._observables.find(_key);
            Platform::Bin::Add(std::move(self->second));
            _map._observables.erase(self);
        }

        ReadOnlyValueMapNode& _map;
        TKey _key;
    };

    // What changed since the last run.
    struct Marks
    {
        bool keyList = false;
        bool allKeys = false; // the dictionary was cleared, even if it was empty already
        std::set<TKey> keys;

        void Add(const Marks& others)
        {
            keyList |= others.keyList;
            allKeys |= others.allKeys;
            keys.insert(others.keys.begin(), others.keys.end());
        }
    };

    void OnChanged(const Platform::DictionaryChange<TKey, T>& change)
    {
        if (change.key)
        {
            if (change.oldValue && change.newValue && *change.oldValue == *change.newValue)
                return;
            _marks.keys.insert(*change.key);
        }
        else
        {
            _marks.keys.clear();
            _marks.allKeys = true;
        }
        SetDirty();
    }

    void NotifyObservers(const Marks& marks)
    {
        if (marks.keyList || marks.allKeys)
            _changes.Notify();

        // Collected first, because observers may unsubscribe while they are notified.
        std::vector<std::shared_ptr<KeyObservable>> observables;
        if (marks.keyList)
            for (const auto& [key, observable] : _observables)
                observables.push_back(observable);
        else
            for (const TKey& key : marks.keys)
                if (const auto found = _observables.find(key); found != _observables.end())
                    observables.push_back(found->second);
        for (const auto& observable : observables)
            observable->Notify();
    }

    Source _source;
    Platform::DisposableHandle _changedSubscription;
    Platform::DisposableHandle _countSubscription;
    Platform::Notifier _changes;
    std::map<TKey, std::shared_ptr<KeyObservable>> _observables;
    Marks _marks;
};

} // namespace Propagator
