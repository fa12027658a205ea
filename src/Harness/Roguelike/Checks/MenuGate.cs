namespace Harness.Roguelike;

/// <summary>
/// Tests that the key which picks a card does nothing else. The hero must ignore it, and react to keys again two frames later.
/// </summary>
internal static class MenuGate
{
    public static IEnumerator<Wait> Pick(RunDriver driver, Action<int> choose, int pickedIndex)
    {
        var hero = driver.Hero;
        var usualSource = hero.CommandSource;
        KeyboardCommandSource keys = new();
        var dodges = 0;
        void Count() => dodges++;
        hero.CommandSource = keys;
        hero.OnDodge += Count;
        yield return Wait.Frame;
        yield return Wait.Frame;
        var isBlockedBefore = KeyboardCommandSource.MenuBlocks(Clock.Frame) && keys.ReadCommands().Equals(default(PlayerCommands));
        yield return Wait.For(driver.Interface.Shoot("menu-gate-cards"));
        choose(pickedIndex);
        var isBlockedDuring = KeyboardCommandSource.MenuBlocks(Clock.Frame);
        yield return Wait.Frame;
        var isBlockedAfter = KeyboardCommandSource.MenuBlocks(Clock.Frame);
        yield return Wait.Frame;
        var isFreeAgain = !KeyboardCommandSource.MenuBlocks(Clock.Frame);
        hero.OnDodge -= Count;
        driver.LogEvent(
            $"menu gate: blocked while the cards are up {isBlockedBefore}, on the pick frame {isBlockedDuring}, the frame after {isBlockedAfter}, "
            + $"reading again two frames on {isFreeAgain}, dodges {dodges} -> "
            + $"{Verdicts.Of(isBlockedBefore && isBlockedDuring && isBlockedAfter && isFreeAgain && dodges == 0)}");
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(driver.Interface.Shoot("menu-gate-routemap"));
        hero.CommandSource = usualSource;
        driver.MarkDone(Switches.MenuGate);
    }
}
