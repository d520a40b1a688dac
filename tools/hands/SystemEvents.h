#pragma once

#include "platform/base/Vector2.h"

#include <string>

// Sends the game's window the events that come from the operating system. Positions go from 0 to 1, y downwards.

enum class Touch
{
    Down,
    Moved,
    Up
};

void SendFinger(Touch touch, int finger, Platform::Vector2 place);
void SendMouse(Touch touch, Platform::Vector2 place);
void SendWheel(float notches, Platform::Vector2 place);

void SendKey(int key, bool isShiftDown = false); // an SDL key code
void SendKeyWithControl(int key);
void SendText(const std::string& text); // up to 31 bytes
void SendUnfinishedText(const std::string& text);

void SendSize(int width, int height);
void SendPause(bool isPaused);
void SendFocus(bool isFocused);
