#include "tools/battle/Arguments.h"

#include "platform/base/Text.h"

#include <sstream>

const char* const k_help =
    R"(./run battle [OPTION…]: plays one battle without a screen and tells its story.

Each of these also exists for player 1:
  --player0 WHO         ai, idle, or a file of inputs: "412 HomingDash" a line
  --trophies0 N         how well the ai plays: 0 for a beginner, 5000 for a master (1000)
  --level0 N            of the move set and the cards (0)
  --move-set0 ID        as in content/battle/movesets (by chance)
  --deck0 ID,ID,…       4 to 10 cards, as in content/battle/cards (by chance)
  --record0 FILE        writes what the player pressed

For both:
  --seed N              another number, another battle (1)
  --time-limit SECONDS  (180)
  --health N            at level 0 (3000)
  --mispredict N        predicts N ticks wrongly in every frame: nothing may change
  --real-time           at the speed of the game
  --quiet               prints the result alone
  --show                shows the fight in a window
  --pictures FOLDER     takes a picture of every 30th tick instead
  --ticks FROM-TO       only of these, but of each of them

The last line is the result as JSON.
)";

namespace
{

int ParseNumber(const std::string& option, const std::string& text, int least, int most)
{
    const auto number = Platform::ParseInt(text);
    if (!number || *number < least || *number > most)
        throw UsageError(
            Platform::Format("{0}: expected a whole number from {1} to {2}, not \"{3}\"", option, least, most, text));
    return *number;
}

std::vector<std::string> ParseDeck(const std::string& option, const std::string& text)
{
    std::vector<std::string> deck;
    std::istringstream ids(text);
    for (std::string id; std::getline(ids, id, ',');)
        deck.push_back(id);
    if (deck.size() < 4 || deck.size() > 10)
        throw UsageError(Platform::Format("{0}: a deck has 4 to 10 cards, not {1}", option, deck.size()));
    return deck;
}

class Parser
{
public:
    explicit Parser(const std::vector<std::string>& arguments) : _arguments(arguments) {}

    Arguments Parse()
    {
        while (_next < _arguments.size())
        {
            _option = _arguments[_next++];
            if (!ParseOption() && !ParsePlayerOption())
                throw UsageError(
                    Platform::Format("There is no option \"{0}\". \"./run battle --help\" lists them.", _option));
        }
        return _result;
    }

private:
    const std::string& Text()
    {
        if (_next == _arguments.size() || _arguments[_next].empty())
            throw UsageError(_option + ": its value is missing");
        return _arguments[_next++];
    }
    void ParseTicks(const std::string& text)
    {
        const std::size_t dash = text.find('-');
        _result.firstPicture = ParseNumber(_option, text.substr(0, dash), 0, 1000000);
        _result.lastPicture = dash == std::string::npos
                                  ? _result.firstPicture
                                  : ParseNumber(_option, text.substr(dash + 1), _result.firstPicture, 1000000);
        _result.pictureInterval = 1;
    }
    int Number(int least, int most) { return ParseNumber(_option, Text(), least, most); }

    bool ParseOption()
    {
        if (_option == "--seed")
            _result.seed = Number(0, 2147483647);
        else if (_option == "--time-limit")
            _result.timeLimit = Number(1, 3600);
        else if (_option == "--health")
            _result.health = Number(1, 1000000);
        else if (_option == "--mispredict")
            _result.mispredictedTicks = Number(0, 30);
        else if (_option == "--quiet")
            _result.isQuiet = true;
        else if (_option == "--real-time")
            _result.isRealTime = true;
        else if (_option == "--show")
            _result.isShown = _result.isRealTime = true;
        else if (_option == "--pictures")
            _result.pictureFolder = Text();
        else if (_option == "--ticks")
            ParseTicks(Text());
        else if (_option == "--help")
            _result.wantsHelp = true;
        else
            return false;
        return true;
    }

    bool ParsePlayerOption()
    {
        const char last = _option.empty() ? ' ' : _option.back();
        if (last != '0' && last != '1')
            return false;
        PlayerArguments& player = _result.players[last == '0' ? 0 : 1];
        const std::string name = _option.substr(0, _option.size() - 1);
        if (name == "--player")
            player.who = Text();
        else if (name == "--trophies")
            player.trophies = Number(0, 1000000);
        else if (name == "--level")
            player.level = Number(0, 50);
        else if (name == "--move-set")
            player.moveSet = Text();
        else if (name == "--deck")
            player.deck = ParseDeck(_option, Text());
        else if (name == "--record")
            player.recordFile = Text();
        else
            return false;
        return true;
    }

    const std::vector<std::string>& _arguments;
    std::size_t _next = 0;
    std::string _option;
    Arguments _result;
};

} // namespace

Arguments ParseArguments(const std::vector<std::string>& arguments) { return Parser(arguments).Parse(); }
