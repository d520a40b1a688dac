#pragma once

namespace Platform
{

// What a type's constructor takes from its scope, in order:
//
//     using Dependencies = Inject<NodeGraph, IPlayerData, PriorityInterval>;
//     StoreModel(NodeGraph& graph, std::shared_ptr<IPlayerData> player, PriorityInterval interval);
//
// The constructor takes each as a T&, a std::shared_ptr<T> or a value. Take the scope itself as Scope&, because an
// object that holds its own scope keeps it open for ever. Without Dependencies, the default constructor is called.
template <typename... Types>
struct Inject
{};

} // namespace Platform
