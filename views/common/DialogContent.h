#pragma once

#include "views/content/AssetLoaderDatabase.h"

#include <string>

namespace Platform
{
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// A dialog's texts, as keys in the string table "Core". Loaded by the dialog's id.
struct DialogContent
{
    enum class Kind
    {
        Busy,    // no answer: the player waits
        Info,    // one answer
        Simple,  // two answers
        Purchase // two answers: reject or pay
    };

    Kind kind = Kind::Info;
    std::string title;
    std::string message;
    std::string acceptText;
    std::string rejectText;
};

// Registers the loader for dialogs, by id.
void RegisterDialogContent(Platform::Assets& assets, const std::string& folder = "content/views/dialogs");
// Registers the database of dialog texts. For the scope of all views.
void RegisterDialogLoader(Platform::ScopeBuilder& builder);

} // namespace ZUB
