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
    public void Refresh(PlayerController? player, int wave, int foesLeft)
    {
        hero = player;
        if (foesLeft is < 1 or > MostLastFoes || IsWon(wave) || FindSide() is null) since = Clock.RealNow;
        if (Clock.RealNow - since < PatienceSeconds) return;
        since = Clock.RealNow;
        banner.Point(new(foesLeft == 1 ? "The last foe is" : "The last foes are", FindSide, HintSeconds));
    }

    /// <summary>Whether the boss at a map's end has fallen. All who are left run away then, so nobody needs to look for them.</summary>
    private static bool IsWon(int wave) =>
        WaveManager.IsMapEnd(wave) && Array.Exists(SceneQuery.All<UlmarGiant>(), static giant => giant.IsBoss && giant.IsDead);

    /// <summary>Returns on which side the nearest foe is, or null if one is near or in view. Hidden foes aren't given away.</summary>
    private string? FindSide()
    {
        if (hero == null || hero.Targetable == null) return null;
        string? nearest = null;
        var leastDistance = float.PositiveInfinity;
        foreach (var foe in SceneQuery.All<CombatTargetComponent>())
        {
            if (foe == null || !Hostiles.AreHostile(foe, hero.Targetable) || Stealth.Hides(foe)) continue;
            var offset = Ground.Flat(foe.Position - hero.Transform.Position);
            var side = offset.Length() < NearMetres ? null : DirectionHint.Of(offset);
            if (side is null) return null;
            if (offset.Length() >= leastDistance) continue;
            (nearest, leastDistance) = (side, offset.Length());
        }
        return nearest;
    }
}
