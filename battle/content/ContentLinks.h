#pragma once

#include "battle/content/ContentData.h"
#include "platform/base/JsonReader.h"
#include "platform/base/TypeName.h"

#include <concepts>
#include <string>
#include <type_traits>

namespace ZUB
{

class ContentGraph;

// Reads JSON fields that reference other content by its id, and records that hold such fields:
//
//     json.Required("idleState", idleState, content);
//
// A std::string field only receives the id, after a check that the record exists.
class ContentLinks
{
public:
    explicit ContentLinks(ContentGraph& graph) : _graph(graph) {}

    template <std::derived_from<ContentData> T>
    void operator()(Platform::JsonReader& json, const T*& target) const
    {
        const auto& named = Find(json);
        target = dynamic_cast<const T*>(&named);
        if (!target)
            FailType(json, named, Platform::TypeName<T>());
    }

    void operator()(Platform::JsonReader& json, std::string& id) const;

    template <typename T>
        requires requires(T& record, Platform::JsonReader& json, const ContentLinks& content) {
            record.Read(json, content);
        }
    void operator()(Platform::JsonReader& json, T& record) const
    {
        Linked<T> linked{record, *this};
        json.Value(linked);
    }

private:
    // Pairs a record with its links, because the JSON reader can only pass one object to Read.
    template <typename T>
    struct Linked
    {
        T& record;
        const ContentLinks& content;

        friend void Read(Platform::JsonReader& json, Linked& linked) { linked.record.Read(json, linked.content); }
    };

    const ContentData& Find(Platform::JsonReader& json) const;
    [[noreturn]] static void
    FailType(const Platform::JsonReader& json, const ContentData& named, const std::string& expected);

    ContentGraph& _graph;
};

} // namespace ZUB
