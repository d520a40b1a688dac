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

// The rule for fields that name other content by its id, and for records that hold such fields:
//
//     json.Required("idleState", idleState, content);
//
// A text becomes the id alone, of a record that there is.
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
    // Carries the links past the JSON reader, which hands a record's reader the record alone.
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
