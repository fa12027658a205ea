using Engine.Input;

namespace Engine.Tests;

public sealed class KeyCapsTests
{
    [Fact]
    public void Letters_are_shown_as_the_player_finds_them_and_names_stay()
    {
        KeyCaps.SetLabel('W' - 'A', 'z');
        KeyCaps.SetLabel('A' - 'A', 'q');
        KeyCaps.SetLabel('M' - 'A', ',');
        Assert.Equal(["ZQSD", "F Z", "M", "Tab", "LMB"], new[] { "WASD", "F W", "M", "Tab", "LMB" }.Select(KeyCaps.Of));
        KeyCaps.SetLabel('W' - 'A', 'w');
        KeyCaps.SetLabel('A' - 'A', 'a');
    }
}
