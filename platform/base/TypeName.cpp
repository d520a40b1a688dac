#include "platform/base/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <mutex>

namespace Platform
{
namespace
{

void Replace(std::string& text, std::string_view what, std::string_view with)
{
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
}

// Removes the namespace or outer class at the end: "IValue<Platform" becomes "IValue<", and "Outer<int>" becomes "".
void DropQualifier(std::string& text)
{
    int depth = 0;
    while (!text.empty())
    {
        char c = text.back();
        if (c == '>')
            depth++;
        else if (depth == 0 && std::string_view("<(, *&").find(c) != std::string_view::npos)
            return;
        else if (c == '<')
            depth--;
        text.pop_back();
    }
}

std::string ShortName(const char* mangled)
{
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> demangled(
        abi::__cxa_demangle(mangled, nullptr, nullptr, &status), &std::free);
    std::string full = demangled ? demangled.get() : mangled;
    Replace(full, "(anonymous namespace)::", "");
    Replace(full, "std::__cxx11::basic_string<char, std::char_traits<char>, std::allocator<char> >", "string");
    Replace(full, "> >", ">>");

    std::string name;
    for (std::size_t i = 0; i < full.size(); i++)
    {
        if (full.compare(i, 2, "::") == 0)
        {
            DropQualifier(name);
            i++;
        }
        else
        {
            name += full[i];
        }
    }
    return name;
}

} // namespace

const std::string& TypeName(const std::type_info& type)
{
    static std::mutex s_mutex;
    static std::unordered_map<const std::type_info*, std::string> s_names;

    std::lock_guard lock(s_mutex);
    auto& name = s_names[&type];
    if (name.empty())
        name = ShortName(type.name());
    return name;
}

} // namespace Platform
