using Engine.Input;

namespace Engine.Tests;

public sealed class KeyCapsTests
{
    [Fact]
    public void Letters_are_shown_as_the_player_finds_them_and_names_stay()
    {
        KeyCaps.Print('W' - 'A', 'z');
        KeyCaps.Print('A' - 'A', 'q');
        KeyCaps.Print('M' - 'A', ',');
        Assert.Equal(["ZQSD", "F Z", "M", "Tab", "LMB"], new[] { "WASD", "F W", "M", "Tab", "LMB" }.Select(KeyCaps.Of));
        KeyCaps.Print('W' - 'A', 'w');
        KeyCaps.Print('A' - 'A', 'a');
    }
}
