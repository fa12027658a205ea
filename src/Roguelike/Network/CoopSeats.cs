namespace Roguelike.Network;

/// <summary>
/// Who sits where. A joiner takes a colour and the place of the kinsman who wore it; who drops out finds his seat again as
/// long as the run lasts. Only the host keeps it.
/// </summary>
public static class CoopSeats
{
    /// <summary>Those of the joiners; 0 is the host's own.</summary>
    public const int Colours = 3;

    private static readonly Dictionary<string, Departed> Gone = [];

    public static void Clear() => Gone.Clear();

    public static void Seat(HeroNetwork hero)
    {
        ThrowOutDoubles(hero);
        if (hero.PlayerId is { } id && Gone.Remove(id, out var record) && record.RunSeed == ArenaMapDirector.RunSeed)
        {
            Restore(hero, record);
            return;
        }
        var colour = FreeColour(hero);
        hero.SetColour(colour);
        Log.Info($"[Roguelike] coop seat: {hero.Name} colour={colour} replaces kinsman {RetireKinsman(colour - 1)}");
    }

    /// <summary>Remembers whoever leaves, in case he comes back.</summary>
    public static void Depart(Connection connection)
    {
        var hero = connection.Player != null ? connection.Player.Get<HeroNetwork>() : null;
        if (PvpMatch.Active || hero == null || hero.PlayerId is not { } id) return;
        var stats = hero.Get<CoopRunStats>();
        var health = hero.Get<HealthComponent>();
        Departed record = new(
            ArenaMapDirector.RunSeed, hero.Colour, [.. BoonInventory.For(hero.Owner).Claimed], stats?.Kills ?? 0, stats?.Damage ?? 0,
            stats?.Revives ?? 0, health != null ? health.CurrentHealth : 0);
        Gone[id] = record;
        Log.Info($"[Roguelike] coop departed: {hero.Name} colour={hero.Colour} {record}");
    }

    /// <summary>The lowest colour that no one has, if possible one whose kinsman still stands.</summary>
    public static int Choose(IReadOnlySet<int> taken, IReadOnlySet<int> worn)
    {
        for (var colour = 1; colour <= Colours; colour++)
            if (!taken.Contains(colour) && worn.Contains(colour)) return colour;
        for (var colour = 1; colour <= Colours; colour++)
            if (!taken.Contains(colour)) return colour;
        return taken.Count % Colours + 1;
    }

    /// <summary>Who reconnects before the host has missed him takes his own place.</summary>
    private static void ThrowOutDoubles(HeroNetwork hero)
    {
        if (hero.PlayerId is null) return;
        foreach (var other in Find.All<HeroNetwork>())
        {
            if (other == hero || other.PlayerId != hero.PlayerId || other.Net.Holder is not { } connection) continue;
            Depart(connection);
            other.PlayerId = null;
            connection.Disconnect();
        }
    }

    private static int FreeColour(HeroNetwork joiner)
    {
        HashSet<int> taken = [.. Gone.Values.Where(static gone => gone.RunSeed == ArenaMapDirector.RunSeed).Select(static gone => gone.Colour)];
        foreach (var other in Find.All<HeroNetwork>())
            if (other != joiner && other.Colour > 0) taken.Add(other.Colour);
        return Choose(taken, Find.All<AllyFollower>().Select(static ally => ally.CoatIndex + 1).ToHashSet());
    }

    private static string RetireKinsman(int coat)
    {
        var allies = Find.All<AllyFollower>();
        var leaving = Array.Find(allies, ally => ally.CoatIndex == coat).OrNull() ?? allies.FirstOrDefault();
        if (leaving == null) return "none";
        leaving.Owner.Destroy();
        return $"{leaving.Name} (coat {leaving.CoatIndex + 1})";
    }

    private static void Restore(HeroNetwork hero, Departed record)
    {
        hero.SetColour(record.Colour);
        var controller = hero.Get<PlayerController>()!;
        foreach (var boon in record.Boons)
        {
            // What helps the whole party never left it.
            if (boon.IsPartyWide) BoonInventory.For(hero.Owner).Record(boon);
            else RewardChoice.From(boon).Grant(controller);
            hero.TargetBoonGranted(boon.Name);
        }
        if (hero.Get<CoopRunStats>() is { } stats) (stats.Kills, stats.Damage, stats.Revives) = (record.Kills, record.Damage, record.Revives);
        if (record.Health > 0 && controller.Health.OrNull() is { } health)
            health.SetCurrentAndMaxHealth(MathF.Min(record.Health, health.MaxHealth), health.MaxHealth);
        Log.Info($"[Roguelike] coop rejoin restored: {hero.Name} colour={record.Colour} {record}");
    }

    private sealed record Departed(
        int RunSeed, int Colour, BoonDefinition[] Boons, int Kills, float Damage, int Revives, float Health)
    {
        public override string ToString() =>
            $"boons=[{string.Join(", ", Boons.Select(static boon => boon.Id))}] kills={Kills} "
            + $"dmg={MathF.Round(Damage)} revives={Revives} health={Health:F0}";
    }
}
