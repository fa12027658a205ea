namespace Roguelike.Network;

/// <summary>
/// Gives seats to the players who join a party. Each gets a colour and the place of the kinsman who wore it, who waits aside until the
/// player leaves. A player who drops out finds his seat again as long as the run lasts. Only the host uses this class.
/// </summary>
public static class CoopSeats
{
    /// <summary>Number of colours for players who join; 0 is the host's own.</summary>
    public const int Colours = 3;

    /// <summary>Seconds of silence that mean a lost machine, since a running one is heard at least once a second.</summary>
    private const float LongSilence = 2;

    private static readonly Dictionary<string, Departed> DepartedPlayers = [];
    private static readonly Dictionary<HeroNetwork, AllyFollower> WaitingKinsmen = [];

    /// <summary>Stones for the village that players had gathered when they left this run. They count for the party all the same.</summary>
    public static int StonesOfDeparted => RoguelikeNetworkManager.Host is null
        ? 0
        : DepartedPlayers.Values.Where(static player => player.LeftThisRun).Sum(static player => player.Gains.Stones);

    private static int WavesCleared => Find.First<RoguelikeGameController>() is { } game ? game.WavesCleared : 0;

    public static void Clear()
    {
        DepartedPlayers.Clear();
        WaitingKinsmen.Clear();
    }

    /// <summary>Gives a hero a colour and a kinsman's place. A player who comes back gets what he had.</summary>
    public static void Seat(HeroNetwork hero)
    {
        ResolveDuplicateId(hero);
        var returning = hero.PlayerId is { } id && DepartedPlayers.Remove(id, out var record) && record.LeftThisRun ? record : null;
        var present = Find.All<HeroNetwork>().Where(other => other != hero && other.Colour > 0).Select(static other => other.Colour).ToHashSet();
        var colour = returning is not null && !present.Contains(returning.Colour) ? returning.Colour : FreeColour(present);
        hero.SetColour(colour);
        var kinsman = HideKinsman(hero, colour - 1);
        if (returning is not null) Restore(hero, returning);
        else Log.Info($"[Roguelike] coop seat: {hero.Name} colour={colour} replaces kinsman {kinsman}");
    }

    /// <summary>Gives the place of a leaving player back to the kinsman who had it, and remembers the player in case he comes back.</summary>
    public static void Depart(Connection connection)
    {
        var hero = connection.Player != null ? connection.Player.Get<HeroNetwork>() : null;
        if (hero == null) return;
        LeaveKinsmenToHost(hero);
        RestoreKinsman(hero);
        if (PvpMatch.Active || hero.PlayerId is not { } id) return;
        var stats = hero.Get<CoopRunStats>();
        var health = hero.Get<HealthComponent>();
        Departed record = new(
            ArenaMapDirector.RunSeed, hero.Colour, [.. BoonInventory.For(hero.Owner).Claimed], Kills: stats?.Kills ?? 0,
            Damage: stats?.Damage ?? 0, Revives: stats?.Revives ?? 0, Health: health != null ? health.CurrentHealth : 0, WavesCleared,
            OneTimeGifts.Of(hero.Get<RoguelikeStats>()), Body: hero.Get<PlayerController>()!.Id,
            WarlordsHoards: hero.Get<RoguelikeStats>()?.WarlordsHoards ?? 0, SkillGains.Of(hero));
        DepartedPlayers[id] = record;
        Log.Info($"[Roguelike] coop departed: {hero.Name} colour={hero.Colour} {record}");
    }

    /// <summary>Keeps one of these cards for a player who left while he was choosing from them, until he comes back.</summary>
    public static void KeepCards(PlayerController player, IEnumerable<RewardChoice> cards)
    {
        // A boon for the whole party isn't his alone.
        if (cards.FirstOrDefault(static card => !card.PartyWide).Definition is { } boon
            && DepartedPlayers.FirstOrDefault(seat => seat.Value.Body == player.Id) is { Key: { } id, Value: var record })
            DepartedPlayers[id] = record with { Boons = [.. record.Boons, boon] };
    }

    /// <summary>Returns the lowest colour that is free, if possible one whose kinsman is still there.</summary>
    /// <param name="taken">Colours of other players.</param>
    /// <param name="worn">Colours that kinsmen wear.</param>
    public static int Choose(IReadOnlySet<int> taken, IReadOnlySet<int> worn)
    {
        for (var colour = 1; colour <= Colours; colour++)
            if (!taken.Contains(colour) && worn.Contains(colour)) return colour;
        for (var colour = 1; colour <= Colours; colour++)
            if (!taken.Contains(colour)) return colour;
        return taken.Count % Colours + 1;
    }

    /// <summary>
    /// Decides what happens when a second hero joins with the same player's id. If the first connection is silent, the player has
    /// reconnected and takes his own place. Otherwise the second is another player with a copy of his data, and gets an id of his own.
    /// </summary>
    private static void ResolveDuplicateId(HeroNetwork hero)
    {
        if (hero.PlayerId is null) return;
        while (Array.Find(Find.All<HeroNetwork>(), other => other != hero && other.PlayerId == hero.PlayerId) is var other && other != null)
        {
            if (other.Identity.OwnerConnection is not { } connection) return;
            if (connection.Silence < LongSilence)
            {
                hero.PlayerId += "+";
                continue;
            }
            Depart(connection);
            other.PlayerId = null;
            connection.Disconnect();
            // The connection ends only in a moment, but the place is needed now.
            other.Owner.SetActive(false);
        }
    }

    /// <summary>Returns a free colour. Players who may come back keep theirs as long as there is another.</summary>
    private static int FreeColour(HashSet<int> present)
    {
        var taken = DepartedPlayers.Values.Where(static player => player.LeftThisRun).Select(static player => player.Colour)
            .Concat(present).ToHashSet();
        return Choose(taken.Count < Colours ? taken : present, Find.All<AllyFollower>().Select(static ally => ally.CoatIndex + 1).ToHashSet());
    }

    /// <summary>Lets a kinsman wait aside, if possible the one with this coat. Returns his name for the log.</summary>
    private static string HideKinsman(HeroNetwork hero, int coat)
    {
        var allies = Find.All<AllyFollower>();
        var leaving = Array.Find(allies, ally => ally.CoatIndex == coat).OrNull() ?? allies.FirstOrDefault();
        if (leaving == null) return "none";
        WaitingKinsmen[hero] = leaving;
        leaving.Owner.SetActive(false);
        return $"{leaving.Name} (coat {leaving.CoatIndex + 1})";
    }

    /// <summary>Lets the kinsmen whom a leaving player has taken on follow the host. Without a leader they would stand still for ever.</summary>
    private static void LeaveKinsmenToHost(HeroNetwork hero)
    {
        if (Find.First<RoguelikeGameController>() is not { Hero: var host } || host == null) return;
        foreach (var kinsman in Find.All<AllyFollower>(includeInactive: true))
            if (kinsman.Leader != null && kinsman.Leader.Owner == hero.Owner) kinsman.ChangeLeader(host);
    }

    private static void RestoreKinsman(HeroNetwork hero)
    {
        if (!WaitingKinsmen.Remove(hero, out var kinsman) || kinsman == null) return;
        // The party may have moved on to another arena.
        var leader = kinsman.Leader;
        if (leader != null) kinsman.Transform.Place(leader.Transform.Position, leader.Transform.Rotation);
        kinsman.Owner.SetActive(true);
        // If he had fallen before he stepped aside, the ends of waves that raised the others have passed him by.
        kinsman.ReviveIfDowned();
        Log.Info($"[Roguelike] coop seat: {kinsman.Name} (coat {kinsman.CoatIndex + 1}) is back in the party");
    }

    private static void Restore(HeroNetwork hero, Departed record)
    {
        var controller = hero.Get<PlayerController>()!;
        foreach (var boon in record.Boons)
        {
            // The kinsmen have kept what they got.
            RewardChoice.From(boon with { ApplyToKinsman = null }).Grant(controller);
            hero.TargetBoonGranted(boon.Name);
        }
        record.Gains.GiveTo(hero);
        if (hero.Get<CoopRunStats>() is { } stats) (stats.Kills, stats.Damage, stats.Revives) = (record.Kills, record.Damage, record.Revives);
        record.OneTimeGifts.GiveTo(controller.Stats);
        if (controller.Health.OrNull() is { } health)
        {
            for (var i = 0; i < record.WarlordsHoards; i++) WaveManager.Strengthen(controller);
            // A player who left while he was fallen lies there again, unless a wave has been cleared since, which has raised the
            // others.
            var healthLeft = record.Health > 0 ? record.Health : WavesCleared > record.WavesCleared ? health.MaxHealth / 2 : 0;
            health.Restore(healthLeft, health.MaxHealth);
        }
        if (Find.First<RewardChest>() is { } hoard) hoard.OfferAgain(record.Body, controller);
        Log.Info($"[Roguelike] coop rejoin restored: {hero.Name} colour={hero.Colour} {record}");
    }

    /// <summary>What a player who has left had in the run.</summary>
    /// <param name="Body">Id of the object that was his hero.</param>
    private sealed record Departed(
        int RunSeed, int Colour, BoonDefinition[] Boons, int Kills, float Damage, int Revives, float Health, int WavesCleared,
        OneTimeGifts OneTimeGifts, int Body, int WarlordsHoards, SkillGains Gains)
    {
        public bool LeftThisRun => RunSeed == ArenaMapDirector.RunSeed;

        public override string ToString() =>
            $"boons=[{string.Join(", ", Boons.Select(static boon => boon.Id))}] kills={Kills} "
            + $"dmg={MathF.Round(Damage)} revives={Revives} health={Health:F0}";
    }

    /// <summary>What a hero's skills have gathered for him in the run, beyond what their boons give at once.</summary>
    private readonly record struct SkillGains(float Oath, (int Names, int Health) Fathers, int Stones)
    {
        public static SkillGains Of(HeroNetwork hero) => new(
            hero.Get<SolsaOathSkill>()?.Strength ?? 1, hero.Get<SevenFathersSkill>()?.Line ?? default, hero.Get<TowerStonesSkill>()?.Gathered ?? 0);

        public void GiveTo(HeroNetwork hero)
        {
            hero.Get<SolsaOathSkill>()?.Strengthen(Oath);
            hero.Get<SevenFathersSkill>()?.Resume(Fathers);
            if (hero.Get<TowerStonesSkill>() is { } stones) stones.Gathered = Stones;
        }
    }

    /// <summary>Gifts that a hero gets once in a run and uses up.</summary>
    private readonly record struct OneTimeGifts(bool RareFirstHoard, int ReviveCharges, bool SecondWind)
    {
        public static OneTimeGifts Of(RoguelikeStats? stats) =>
            stats != null ? new(stats.RareFirstHoard, stats.ReviveCharges, stats.SecondWindCharged) : default;

        public void GiveTo(RoguelikeStats? stats)
        {
            if (stats != null) (stats.RareFirstHoard, stats.ReviveCharges, stats.SecondWindCharged) = (RareFirstHoard, ReviveCharges, SecondWind);
        }
    }
}
