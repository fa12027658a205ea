using System.Numerics;
using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Scopes;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using SharedKernel.Identifiers;

namespace Harness.Duels;

/// <summary>One village of a match, with all that its player can see and order.</summary>
internal sealed class Seat(int place, Village village, Arena arena)
{
    /// <summary>Metres around their target in which shells fall.</summary>
    private const float ShellRadius = 7;

    private readonly ICommandContextFactory commandContexts = new ScopeCommandContextFactory(
        PlayerId.Parse($"seat-{place}"), CommandScope.Match, CommandAuthority.Player, new NewCorrelationIdSource());

    private BotParticipantController? bot;

    public PlayerId Player { get; } = PlayerId.Parse($"seat-{place}");

    public Village Village => village;

    public bool IsAlive => !village.IsDefeated;

    public Vector3 Home => village.Transform.Position;

    public long Gold => village.Purse!.CurrentResources;

    public float HouseHealth => village.Get<HealthComponent>()!.CurrentHealth;

    public IEnumerable<Warrior> Warriors => village.OwnedWarriors.Where(static man => man != null && man.IsAlive);

    public IEnumerable<Tower> Towers => arena.Towers.Where(tower => tower.OwnerVillage == village && !tower.IsRuin);

    public IEnumerable<Seat> Foes => arena.Seats.Where(seat => seat.IsAlive && seat.Village.Team != village.Team);

    /// <summary>
    /// The nearest hostile village. Of two that are equally near it is the next one clockwise, or all might attack the same village.
    /// </summary>
    public Seat? NearestFoe => Foes.OrderBy(foe => MathF.Round(Vector3.Distance(foe.Home, Home)))
        .ThenByDescending(foe => IsNextClockwise(foe)).FirstOrDefault();

    /// <summary>Ruins that this village may rebuild, the nearest first.</summary>
    public IEnumerable<Tower> Ruins =>
        ByDistance(arena.Towers.Where(tower => tower.IsRuin && (tower.OwnerVillage == null || tower.OwnerVillage == village)));

    public IEnumerable<Tower> HostileTowers =>
        ByDistance(arena.Towers.Where(tower => !tower.IsRuin && tower.OwnerVillage != null && tower.OwnerVillage.Team != village.Team));

    public IEnumerable<EnemyCamp> Camps => ByDistance(arena.Camps);

    /// <summary>Worth of this village: its gold, and 100 for each of its warriors, wherever they are, and for each of its houses.</summary>
    public float Worth => IsAlive ? Gold + 100 * (Warriors.Count() + HouseHealth + Garrisons) : 0;

    private int Garrisons => arena.Towers.Where(tower => tower.OwnerVillage == village).Sum(static tower => tower.Inside.Total)
        + arena.Camps.Where(camp => camp.OwnerVillage == village).Sum(static camp => camp.Get<Garrison>()!.Inside.Total);

    /// <summary>Fires shells at the largest crowd of foes near this village.</summary>
    public void StrikeBesiegers() => StrikeNear(Home);

    /// <summary>Fires shells at the largest crowd of foes near a place.</summary>
    public void StrikeNear(Vector3 place)
    {
        var foesNearPlace = Foes.SelectMany(static foe => foe.Warriors).Select(static man => man.Transform.Position)
            .Where(at => Vector3.Distance(at, place) < 70).ToArray();
        if (foesNearPlace.Length < 3) return;
        var centre = foesNearPlace.MaxBy(Company);
        if (Company(centre) > 2) Strike(centre);

        int Company(Vector3 point) => foesNearPlace.Count(other => Vector3.Distance(point, other) < ShellRadius);
    }

    /// <summary>Orders the artillery to fire. Nothing happens while it isn't ready.</summary>
    public void Strike(Vector3 target) =>
        GetResult(arena.Orders.DispatchAsync(
            new ActivateAbilityCommand(AbilityCatalog.Artillery.Id, target.ToTarget()), commandContexts.Create(), default));

    /// <summary>Lets a bot take one step, just as in matches against players.</summary>
    public void PlayAsBot()
    {
        bot ??= new(new(), new ArenaSurvey(arena.Rules, village), arena.Orders, commandContexts);
        GetResult(bot.TickAsync(default));
    }

    /// <summary>Returns an answer at once. It is always ready, since no other orders are given meanwhile.</summary>
    private static T GetResult<T>(ValueTask<T> answer) => answer.AsTask().GetAwaiter().GetResult();

    public long Price(WarriorType type, int count) => village.GetTotalWarriorCost(type, count);

    /// <summary>Recruits warriors, who start at home or in a captured camp, whichever is nearer to their goal.</summary>
    public bool Send(WarriorType type, Component destination, int count)
    {
        if (count < 1 || Price(type, count) > Gold) return false;
        var start = arena.Camps.Where(camp => camp.IsCaptured && camp.OwnerVillage == village).Cast<Component>().Append(village)
            .MinBy(start => Vector3.Distance(start.Transform.Position, destination.Transform.Position))!;
        village.TrySelectWarriorSpawnPoint(start.Get<WarriorDestination>());
        return village.SpawnWarriors(type, destination.Get<WarriorDestination>(), count);
    }

    /// <summary>Sends a whole group at once, or none of it if the gold doesn't suffice.</summary>
    public bool SendGroup(Component destination, int swordsmen, int archers = 0)
    {
        if (Price(WarriorType.Swordsman, swordsmen) + Price(WarriorType.Archer, archers) > Gold) return false;
        if (swordsmen > 0) Send(WarriorType.Swordsman, destination, swordsmen);
        if (archers > 0) Send(WarriorType.Archer, destination, archers);
        return true;
    }

    /// <summary>Sends warriors whom a stronghold lacks, up to the given numbers inside. Returns whether any were missing.</summary>
    public bool SendMissing(Component stronghold, int builders, int archers, int swordsmen, int batch = 3)
    {
        var (garrison, onTheirWay) = (stronghold.Get<Garrison>()!, village.GetAssignedWarriors(stronghold.Get<WarriorDestination>()));
        var wanted = new TradeCounts(
            Math.Min(builders, garrison.Room.Builders), Math.Min(archers, garrison.Room.Archers), Math.Min(swordsmen, garrison.Room.Swordsmen))
            - garrison.Inside - onTheirWay;
        foreach (var (type, missing) in new[]
            { (WarriorType.Archer, wanted.Archers), (WarriorType.Swordsman, wanted.Swordsmen), (WarriorType.Builder, wanted.Builders) })
        {
            if (missing < 1) continue;
            Send(type, stronghold, Math.Min(missing, batch));
            return true;
        }
        return false;
    }

    /// <summary>Returns the number of hostile warriors within this many metres of a place, without builders.</summary>
    public int CountFoesNear(Vector3 place, float reach) => Foes.Sum(foe =>
        foe.Warriors.Count(man => man.WarriorType != WarriorType.Builder && Vector3.Distance(man.Transform.Position, place) < reach));

    public override string ToString()
    {
        var levels = string.Join("+", Towers.Select(static tower => tower.Level.CurrentLevel));
        var camps = arena.Camps.Count(camp => camp.IsCaptured && camp.OwnerVillage == village);
        return $"{HouseHealth:F0} houses, {Gold} gold, {Warriors.Count()} men, "
            + $"towers {(levels.Length > 0 ? levels : "0")}, {camps} camps, worth {Worth:F0}";
    }

    private bool IsNextClockwise(Seat other)
    {
        var middle = arena.Seats.Aggregate(Vector3.Zero, static (sum, seat) => sum + seat.Home) / arena.Seats.Length;
        return Vector3.Cross(Home - middle, other.Home - middle).Y > 0;
    }

    private IEnumerable<T> ByDistance<T>(IEnumerable<T> places)
        where T : Component => places.OrderBy(place => Vector3.Distance(place.Transform.Position, Home));
}
