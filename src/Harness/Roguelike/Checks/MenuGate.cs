namespace Harness.Roguelike;

/// <summary>
/// Tests that the key which picks a card does nothing else. The hero must ignore it, and react to keys again two frames later.
/// </summary>
internal static class MenuGate
{
    public static IEnumerator<Wait> Pick(RunDriver driver, Action<int> choose, int pick)
    {
        var hero = driver.Hero;
        var usual = hero.CommandSource;
        KeyboardCommandSource keys = new();
        var dodges = 0;
        void Count() => dodges++;
        hero.CommandSource = keys;
        hero.OnDodge += Count;
        yield return Wait.Frame;
        yield return Wait.Frame;
        var before = KeyboardCommandSource.MenuBlocks(Clock.Frame) && keys.ReadCommands().Equals(default(PlayerCommands));
        yield return Wait.For(driver.Interface.Shoot("menu-gate-cards"));
        choose(pick);
        var during = KeyboardCommandSource.MenuBlocks(Clock.Frame);
        yield return Wait.Frame;
        var after = KeyboardCommandSource.MenuBlocks(Clock.Frame);
        yield return Wait.Frame;
        var free = !KeyboardCommandSource.MenuBlocks(Clock.Frame);
        hero.OnDodge -= Count;
        driver.LogEvent(
            $"menu gate: blocked while the cards are up {before}, on the pick frame {during}, the frame after {after}, "
            + $"reading again two frames on {free}, dodges {dodges} -> {Verdicts.Of(before && during && after && free && dodges == 0)}");
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(driver.Interface.Shoot("menu-gate-routemap"));
        hero.CommandSource = usual;
        driver.MarkDone(Switches.MenuGate);
    }
}
