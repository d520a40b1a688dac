#pragma once

// One function a file, listed in main.cpp in the order in which they run.
namespace Bench
{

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
void HUD();
void Pictures();
void Elements();
void Home();
void People();
void Collection();
void Fight();
void Avatars();

} // namespace Bench
