#pragma once

namespace Platform
{

// What a type's constructor takes from its scope, in order:
//
//     using Dependencies = Inject<NodeGraph, IPlayerData, PriorityInterval>;
//     StoreModel(NodeGraph& graph, std::shared_ptr<IPlayerData> player, PriorityInterval interval);
//
// Each comes as a T&, a std::shared_ptr<T> or a value. Take the scope itself as Scope&: an object that holds its own
// scope keeps it open for ever. A type without Dependencies is made by its default constructor.
template <typename... Types>
struct Inject
{};

} // namespace Platform
