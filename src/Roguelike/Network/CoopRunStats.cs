namespace Roguelike.Network;

/// <summary>Counts what each hero of a party has done in the run. All machines know the numbers.</summary>
public sealed class CoopRunStats : NetworkBehaviour
{
    private readonly Synced<int> kills, revives, assists, deaths;
    private readonly Synced<float> damage;

    public CoopRunStats()
    {
        kills = Share(0);
        damage = Share(0f);
        revives = Share(0);
        assists = Share(0);
        deaths = Share(0);
    }

    public int Kills { get => kills.Value; set => kills.Value = value; }

    public float Damage { get => damage.Value; set => damage.Value = value; }

    public int Revives { get => revives.Value; set => revives.Value = value; }

    public int Assists { get => assists.Value; set => assists.Value = value; }

    public int Deaths { get => deaths.Value; set => deaths.Value = value; }

    /// <summary>Called on the host when a hero has done damage.</summary>
    public static void CreditHit(CombatTargetComponent? attacker, float dealt, bool killed)
    {
        if (dealt <= 0 || Of(attacker).OrNull() is not { } stats) return;
        stats.Damage += dealt;
        // In a match between heroes the match itself counts kills.
        if (killed && !PvpMatch.Active) stats.Kills++;
    }

    public static void CreditRevive(PlayerController reviver)
    {
        if (Of(reviver).OrNull() is not { } stats) return;
        stats.Revives++;
        Log.Info($"[Roguelike] coop revive credited: {reviver.Name} revives={stats.Revives}");
    }

    private static CoopRunStats? Of(Component? hero) =>
        RoguelikeNetworkManager.Host is not null && hero != null ? hero.Get<CoopRunStats>() : null;
}
