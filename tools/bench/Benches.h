#pragma once

#include <span>
#include <string_view>

namespace Bench
{

// One function per file, listed in Benches.cpp in the order in which they run.
void Reference();
void Graph();
void Messaging();
void Jobs();
void Simulation();
void Runner();
void Network();
void Backend();
void Metagame();
void Friendship();
void Interface();
void Figures();
void BattleView();
void Smoothness();
void HUD();
void Pictures();
void Elements();
void Home();
void People();
void Collection();
void Fight();
void Session();
void Quality();
void Avatars();

struct Benchmark
{
    std::string_view name;
    void (*run)();
};
std::span<const Benchmark> All();

} // namespace Bench
