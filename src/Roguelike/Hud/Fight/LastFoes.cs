namespace Roguelike.Hud;

/// <summary>Tells a player where the last foes of a wave are when he hasn't seen any of them for a while.</summary>
internal sealed class LastFoes(RunBanner banner)
{
    /// <summary>Most foes that count as the last ones.</summary>
    private const int MostLastFoes = 8;

    /// <summary>Seconds without a foe in view after which the hint comes.</summary>
    private const float PatienceSeconds = 3;

    private const float HintSeconds = 2.5f;

    /// <summary>Metres within which the player finds a foe by himself.</summary>
    private const float NearMetres = 8;

    private PlayerController? hero;
    private double since;

    /// <summary>Called in every frame.</summary>
    /// <param name="foesLeft">Number of foes that the player has to find: 0 if there are none, or if they run away.</param>
    public void Refresh(PlayerController? player, int foesLeft)
    {
        hero = player;
        if (foesLeft is < 1 or > MostLastFoes || FindSide() is null) since = Clock.RealNow;
        if (Clock.RealNow - since < PatienceSeconds) return;
        since = Clock.RealNow;
        banner.Point(new(foesLeft == 1 ? "The last foe is" : "The last foes are", FindSide, HintSeconds));
    }

    /// <summary>
    /// Returns on which side the nearest foe is, or null if one is near or in view, or if the hero has fallen. Hidden foes aren't given away.
    /// </summary>
    private string? FindSide()
    {
        if (hero == null || hero.IsDead || hero.Targetable == null) return null;
        string? nearest = null;
        var leastDistance = float.PositiveInfinity;
        foreach (var foe in SceneQuery.All<CombatTargetComponent>())
        {
            if (foe == null || !Hostiles.AreHostile(foe, hero.Targetable) || Stealth.Hides(foe)) continue;
            var offset = Ground.Flat(foe.Position - hero.Transform.Position);
            var side = offset.Length() < NearMetres ? null : DirectionHint.Of(foe.Position);
            if (side is null) return null;
            if (offset.Length() >= leastDistance) continue;
            (nearest, leastDistance) = (side, offset.Length());
        }
        return nearest;
    }
}
