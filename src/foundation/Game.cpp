/*
 * Turns the process arguments into a table of keys and values, read once at the first question and
 * replaced as a whole by SetCommandLine. Questions pass through KeyOf, so dashes in them don't
 * matter.
 */
#include "foundation/Game.h"

#include <map>

#include "engine/base/System.h"

namespace Tamsel {

namespace {

using Table = std::map<std::string, std::string, std::less<>>;

std::string KeyOf(std::string_view arg)
{
    std::string key(arg);
    std::erase(key, '-');
    return key;
}

// A word after a dashed key is its value unless it starts with a dash itself: "--save a -x" gives
// save = "a" and x = "true". Of repeated keys the last wins.
Table Read(const std::vector<std::string>& arguments)
{
    Table table;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& argument = arguments[i];
        if (!argument.starts_with('-')) {
            table[argument] = "true";
        } else if (i + 1 < arguments.size() && !arguments[i + 1].starts_with('-')) {
            table[KeyOf(argument)] = arguments[i + 1];
            ++i;
        } else {
            table[KeyOf(argument)] = "true";
        }
    }
    // The game is made for this rate; the command line can't change it.
    table["fps"] = "120";
    return table;
}

Table& CommandLine()
{
    static Table table = Read(engine::System::Arguments());
    return table;
}

}  // namespace

Game::IGameManager* Game::manager = nullptr;

bool Game::HasCommandLineArg(std::string_view arg)
{
    return CommandLine().contains(KeyOf(arg));
}

// Clears value when the key is missing, so a default put there beforehand is lost.
bool Game::TryGetCommandLineArg(std::string_view arg, std::string& value)
{
    const auto found = CommandLine().find(KeyOf(arg));
    value = found != CommandLine().end() ? found->second : std::string();
    return found != CommandLine().end();
}

void Game::SetCommandLine(const std::vector<std::string>& arguments)
{
    CommandLine() = Read(arguments);
}

}  // namespace Tamsel
