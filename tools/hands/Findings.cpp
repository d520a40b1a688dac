#include "tools/hands/Findings.h"

#include <algorithm>
#include <csignal>
#include <iostream>
#include <unistd.h>

#if __has_feature(address_sanitizer)
extern "C" void __sanitizer_set_death_callback(void (*callback)());
extern "C" const char* __asan_default_options() { return "handle_abort=1"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
#endif

namespace
{

constexpr std::size_t k_trail = 25;         // steps that are printed with a problem
constexpr std::size_t k_longestText = 1500; // bytes
constexpr unsigned k_longestFrame = 120;    // seconds until a frame counts as hung

const Findings* s_findings = nullptr;

} // namespace

Findings::Findings(long tellFrom)
    : _tellFrom(tellFrom), _formerSink(Platform::Log::SetSink([this](const auto& entry) { Hear(entry); }))
{
    s_findings = this;
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] {
        if (s_findings)
            s_findings->PrintTrail();
    });
    std::signal(SIGALRM, [](int) { std::abort(); }); // aborting prints where the game hangs
#else
    for (const int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS, SIGILL, SIGALRM})
        std::signal(signal, &Findings::Die);
#endif
}

Findings::~Findings()
{
    alarm(0);
    Platform::Log::SetSink(_formerSink);
    s_findings = nullptr;
}

void Findings::Die(int signal)
{
    std::signal(signal, SIG_DFL);
    std::cout << "PROBLEM the game ended by signal " << signal << '\n';
    if (s_findings)
        s_findings->PrintTrail();
    std::raise(signal);
}

void Findings::BeginFrame(long frame)
{
    _frame = frame;
    alarm(k_longestFrame);
}

void Findings::SetScreens(std::string names)
{
    _screens = std::move(names);
    if (_frame >= _tellFrom)
        std::cout << _frame << " on " << _screens << '\n';
}

void Findings::Did(const std::string& step)
{
    const std::scoped_lock lock(_mutex);
    _trail.push_back(std::to_string(_frame) + ' ' + step);
    if (_frame >= _tellFrom)
        std::cout << _trail.back() << '\n' << std::flush;
    if (_trail.size() > k_trail)
        _trail.pop_front();
}

void Findings::Expect(const std::string& words)
{
    const std::scoped_lock lock(_mutex);
    _expected.insert(words);
}

void Findings::Add(const std::string& problem)
{
    constexpr std::size_t k_kind = 160;
    std::string kind = problem.substr(0, k_kind);
    std::erase_if(kind, [](unsigned char letter) { return std::isdigit(letter); });
    const std::scoped_lock lock(_mutex);
    if (_problems[kind]++ > 0)
        return;
    std::cout << "PROBLEM " << problem.substr(0, k_longestText) << '\n';
    PrintTrail();
}

void Findings::Hear(const Platform::Log::Entry& entry)
{
    using Platform::Log::Level;
    const std::scoped_lock lock(_mutex);
    const auto isIn = [&](const std::string& words) { return entry.text.find(words) != std::string::npos; };
    if (entry.level == Level::Error)
        return std::ranges::none_of(_expected, isIn) ? Add(entry.text) : void();
    if (entry.level == Level::Warning)
        ++_heard["Warning: " + entry.text.substr(0, 200)];
    else if (entry.text.starts_with("Show screen: "))
        ++_heard[entry.text];
}

void Findings::PrintTrail() const
{
    std::cout << "  at frame " << _frame << " on " << _screens << ", after:\n";
    for (const auto& step : _trail)
        std::cout << "    " << step << '\n';
    std::cout << std::flush;
}

void Findings::PrintSummary() const
{
    for (const auto& [text, count] : _heard)
        std::cout << text << ": " << count << '\n';
    for (const auto& [kind, count] : _problems)
        std::cout << "PROBLEM " << kind << ": " << count << " times\n";
    std::cout << std::flush;
}
