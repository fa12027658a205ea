namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Told instead of healing to a hero who has sworn not to retreat.</summary>
    public const string NoHealingText = "You swore to stand — no rest for you.";

    private const float SwordPostDamageScale = 1.12f;

    /// <summary>Seconds for which a rest stop waits for a choice. Then the party gets the offer nearest to the middle.</summary>
    private const float StopPatience = 45;

    /// <summary>Seconds for which players are told what a rest stop has given them.</summary>
    private const float StopNewsSeconds = 3;

    private int swordPostDrills;

    /// <summary>Lets every hero glow on arrival at a place without a fight.</summary>
    public static void ShowRouteArrival(RouteNode node)
    {
        if (RouteMap.IsFight(node)) return;
        foreach (var hero in SceneQuery.All<PlayerController>()) JuiceKit.RewardGlow(hero.Transform.Position);
    }

    /// <summary>Gives a hero who joined late the drills that the others have had at the sword-posts.</summary>
    public void CatchUpDrills(PlayerController joiner)
    {
        for (var i = 0; i < swordPostDrills; i++) Drill(joiner, "[Roguelike] sword-post catch-up");
    }

    private static bool Drill(PlayerController? hero, string logPrefix)
    {
        if (hero == null) return false;
        var before = hero.Stats.DamageMultiplier;
        hero.Stats.DamageMultiplier *= SwordPostDamageScale;
        hero.Stats.RecordModifier("Sword-post drill");
        hero.RemotePlayer.OrNull()?.TargetModifierRecorded("Sword-post drill");
        var joined = hero.ViewOwnedRemotely ? " (joined player)" : "";
        Log.Info(
            $"{logPrefix}: {hero.Name}{joined} damage x{before:0.###} -> x{hero.Stats.DamageMultiplier:0.###}");
        return true;
    }

    private IEnumerator<Wait> RestAtStop()
    {
        var centre = mapDirector!.ArenaFrame.Position;
        var waiting = SpawnWaitingKinsman(centre);
        var waitUntil = Clock.Now + StopPatience;
        while (RouteStop.Claimed == null && Clock.Now < waitUntil && !AllHeroesDead()) yield return Wait.Frame;
        if (AllHeroesDead()) yield break;
        var claimed = RouteStop.Claimed != null;
        var stop = claimed ? RouteStop.Claimed : RouteStop.Nearest(centre, offer: null, OfferRadius);
        if (stop == null)
        {
            Log.Warning("[Roguelike] rest stop: no offer standing in this arena");
            yield break;
        }
        switch (stop.Offer)
        {
            case RouteOffer.Hearth:
                foreach (var hero in SceneQuery.All<PlayerController>()) hero.ReviveIfDowned(1, "hearth");
                MendParty(1, "You rest at the hearth — wounds mended.");
                foreach (var ally in SceneQuery.All<AllyFollower>()) ally.ReviveIfDowned();
                break;
            case RouteOffer.SwordPost:
                DrillAtSwordPost();
                break;
            case RouteOffer.Kinsman:
                EnlistKinsman(waiting, stop.Claimant != null ? stop.Claimant : Hero);
                waiting = null;
                break;
            case RouteOffer.Bread:
                MendParty(.5f, "Bread and salt for the road — wounds half mended.");
                break;
        }
        if (waiting != null) waiting.Owner.Destroy();
        CoopFx.Show(CoopFx.Kind.Glow, stop.Transform.Position);
        Log.Info($"{LogMarkers.RouteStop}resolved: {stop.Offer} ({(claimed ? "walked into" : "taken after waiting")})");
    }

    /// <summary>Heals all heroes who stand, except for those who have sworn not to rest. Each player reads what it did for his own hero.</summary>
    internal static void MendParty(float fraction, string message)
    {
        float before = 0, after = 0;
        var mended = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Health == null) continue;
            var rests = !hero.Stats.SkipsWaveHealing;
            hero.Tell(rests ? message : NoHealingText, StopNewsSeconds);
            if (!rests || hero.IsDead) continue;
            before += hero.Health.CurrentHealth;
            hero.Health.Heal(hero.Health.MaxHealth * fraction);
            after += hero.Health.CurrentHealth;
            mended++;
        }
        Log.Info($"{LogMarkers.RestStop} {fraction:0.##} of {mended} hero(es): health {before:0} -> {after:0}");
    }

    private void DrillAtSwordPost()
    {
        swordPostDrills++;
        int heroes = 0, kinsmen = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (Drill(hero, LogMarkers.SwordPostDrill)) heroes++;
        foreach (var ally in SceneQuery.All<AllyFollower>())
        {
            if (ally.Leader == null) continue;
            ally.BoostDamage(SwordPostDamageScale);
            kinsmen++;
        }
        NewsFeed.TellAll("Drilled at the sword-post — +12% damage.", StopNewsSeconds);
        Log.Info($"{LogMarkers.SwordPostDrill}: {heroes} hero(es) and {kinsmen} kinsmen hit x{SwordPostDamageScale}");
    }
}
