using Engine.Input;

namespace Engine.Tests;

public sealed class KeyCapsTests
{
    [Fact]
    public void Key_hints_show_the_letters_of_the_players_own_keyboard()
    {
        KeyCaps.SetLabel('W' - 'A', 'z');
        KeyCaps.SetLabel('A' - 'A', 'q');
        KeyCaps.SetLabel('M' - 'A', ',');
        Assert.Equal(["ZQSD", "F Z", "M", "Tab", "LMB"], new[] { "WASD", "F W", "M", "Tab", "LMB" }.Select(KeyCaps.Of));
        KeyCaps.SetLabel('W' - 'A', 'w');
        KeyCaps.SetLabel('A' - 'A', 'a');
    }
}
