namespace Roguelike.Abilities;

/// <summary>Shoots a fan of arrows, each at another foe on screen.</summary>
public sealed class ScatterShotAbility : ActiveAbility
{
    private const float Range = 25;

    public override string AbilityName => "Scatter Shot";

    public override float Cooldown => 30;

    private int Arrows => ArrowsAt(Level);

    public static int ArrowsAt(int level) => 3 * level + 2;

    public override bool CanUse() => OnScreenFoes(1) > 0;

    public override bool WantsAutoUse() => OnScreenFoes(3) > 2;

    public override IEnumerator<Wait> Execute()
    {
        Announce("SCATTER SHOT", new(.85f, .9f, .95f));
        return Hero.PerformScatterShot(Arrows, WaveManager.Tuned(BalanceNumbers.ScatterShare, .6f));
    }

    /// <summary>Returns the number of foes in range and on screen, but stops counting once there are enough.</summary>
    private int OnScreenFoes(int enough)
    {
        var count = 0;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (!Hostiles.AreHostile(candidate, Body) || Ground.Distance(candidate.Position, At) > Range || !Hero.OnScreen(candidate)) continue;
            if (++count == enough) break;
        }
        return count;
    }
}
