using System.Numerics;
using Application.Match.Bots;
using Battlefield.Forces;

namespace Harness.Duels;

/// <summary>A way to play a whole match. Every two seconds its commander looks at the field and gives an order or two.</summary>
/// <param name="Lead">Makes a commander of his own for one match; he is told the match's seconds.</param>
internal sealed record Plan(string Name, Func<Action<Seat, double>> Lead)
{
    private const WarriorType Builder = WarriorType.Builder, Archer = WarriorType.Archer, Swordsman = WarriorType.Swordsman;

    /// <summary>Places in the village's shop.</summary>
    private const int SharpBlades = 0;

    private const double BotCadence = .5;

    /// <summary>Seconds between two looks at the field.</summary>
    public double Cadence { get; init; } = 2;

    public static IReadOnlyList<Plan> All { get; } =
    [
        new("rush", static () => static (me, _) => Rush(me)),

        // The same start with half of the gold; the other half builds.
        new("raid", static () =>
        {
            var (hasRaided, person) = (false, Person(0));
            return (me, now) =>
            {
                if (!hasRaided) hasRaided = Attack(me, 10, 0);
                else person(me, now);
            };
        }),

        // Three towers full of archers first, then an army.
        new("towers", static () => static (me, _) =>
        {
            if (Help(me) || Raise(me, 3, archers: 7, swordsmen: 3)) return;
            Host(me, 8, 4);
        }),

        // The same person as "mixed", who takes the camp once his first tower stands, and starts from there.
        new("camp", static () =>
        {
            var person = Person(0);
            return (me, now) =>
            {
                if (!me.Towers.Any() || Help(me) || !TakeCamp(me)) person(me, now);
            };
        }),

        // Two towers, and then hosts that bring down the rival's, with all who are in them.
        new("siege", static () => static (me, _) =>
        {
            if (!Help(me) && !Raise(me, 2, archers: 2, swordsmen: 1)) Host(me, 8, 2, me.HostileTowers.FirstOrDefault());
        }),

        // As many builders as earn something, and an army only when the income is high.
        new("gold", static () => static (me, now) =>
        {
            if (Raise(me, 4, archers: 1, swordsmen: 1)) return;
            if (now < 420 && me.Towers.Any(tower => me.Man(tower, 20, 3, 1))) return;
            Host(me, 12, 6);
        }),

        // A person who has played before: a tower, a raid, a second tower, help where it burns, and ever larger groups.
        new("mixed", static () => Person(0)),

        // The same person, who comes two minutes late.
        new("late", static () => Person(120)),

        // Towers and nothing else: whoever never attacks mustn't win, and mustn't hold up the end.
        new("idle", static () => static (me, _) => Raise(me, 4, archers: 7, swordsmen: 3)),

        .. Enum.GetValues<BotLevel>().Select(static level =>
            new Plan($"{level}".ToLowerInvariant(), () => Bot(BotStrategySettings.Of(level))) { Cadence = BotCadence }),
    ];

    /// <summary>Besides those it knows bots to be tried out: "bot:towers,batch,swordsmen,archers,guards,crowd,buffs,all,tower".</summary>
    public static Plan Of(string name) => All.FirstOrDefault(plan => plan.Name == name) ?? Bot(name)
        ?? throw new ArgumentException($"There is no plan called \"{name}\". Choose from {string.Join(", ", All.Select(static plan => plan.Name))}.");

    private static Plan? Bot(string name)
    {
        if (!name.StartsWith("bot:", StringComparison.Ordinal)) return null;
        var figures = Array.ConvertAll(name[4..].Split(','), int.Parse);
        BotStrategySettings settings = new(figures[0], figures[1], figures[2], figures[3], 1)
        {
            GuardsBeforeAttack = figures[4], CrowdWorthStriking = figures[5], BuysBuffs = figures[6] > 0, SendsAllItCan = figures[7] > 0,
            GuardsOfTower = figures[8],
        };
        return new(name, () => Bot(settings)) { Cadence = BotCadence };
    }

    /// <summary>What players meet.</summary>
    private static Action<Seat, double> Bot(BotStrategySettings settings)
    {
        BotDecisionPolicy policy = new(settings);
        return (me, _) => me.Follow(policy);
    }

    private static Action<Seat, double> Person(double sleeps)
    {
        var raids = 0;
        return (me, now) =>
        {
            me.StrikeBesiegers();
            if (now < sleeps || Help(me)) return;
            if (Raise(me, Math.Min(1 + raids / 2, 4), archers: 3 + raids, swordsmen: 1 + raids / 2)) return;
            var size = Math.Min(4 + raids, 14);
            if (Host(me, size, size / 2)) raids++;
        };
    }

    /// <summary>
    /// All gold becomes swordsmen with sharp blades, who run to the nearest hostile village, and shells clear their way. Others follow
    /// in groups.
    /// </summary>
    private static void Rush(Seat me)
    {
        if (me.Foe is { } foe) me.StrikeNear(foe.Home);
        Buy(me, SharpBlades, 160);
        if (me.Men.Any()) Attack(me, 6, 0);
        else Attack(me, Enumerable.Range(1, 20).Last(count => count == 1 || me.Price(Swordsman, count) <= me.Gold), 0);
    }

    /// <summary>Marches on a place; without one, on the nearest hostile village.</summary>
    private static bool Attack(Seat me, int swordsmen, int archers, Component? place = null) =>
        (place.OrNull() ?? me.Foe?.Village.OrNull()) is { } goal && me.March(goal, swordsmen, archers);

    /// <summary>The same with sharp blades, and the larger the more gold lies about.</summary>
    private static bool Host(Seat me, int swordsmen, int archers, Component? place = null)
    {
        if (me.Price(Swordsman, swordsmen) + me.Price(Archer, archers) > me.Gold) return false;
        Buy(me, SharpBlades, me.Gold / 5);
        while (swordsmen < 20 && me.Price(Swordsman, swordsmen + 2) + me.Price(Archer, archers + 1) < .8 * me.Gold)
            (swordsmen, archers) = (swordsmen + 2, archers + 1);
        return Attack(me, swordsmen, archers, place);
    }

    /// <summary>Builds towers near home until there are so many, and puts people into all; true while there is something to do.</summary>
    private static bool Raise(Seat me, int towers, int archers, int swordsmen)
    {
        me.StrikeBesiegers();
        foreach (var tower in me.Towers)
            if (tower.Health < .7f * tower.MaxHealth && me.Village.GetAssignedWarriors(tower.Get<WarriorDestination>()).Builders < 2)
            {
                me.Send(Builder, tower, 1);
                return true;
            }
        foreach (var tower in me.Towers)
            if (me.Man(tower, 0, archers, swordsmen)) return true;
        if (me.Towers.Count() >= towers || me.Ruins.FirstOrDefault().OrNull() is not { } ruin) return false;
        if (Vector3.Distance(ruin.Transform.Position, me.Home) > 120) return false;
        me.Man(ruin, 10, 1, 1);
        return true;
    }

    /// <summary>Takes the nearest camp that nobody else is at; true while he is at it.</summary>
    private static bool TakeCamp(Seat me) =>
        me.Camps.FirstOrDefault(camp => camp.OwnerVillage == null || camp.OwnerVillage == me.Village).OrNull() is { IsCaptured: false } camp
        && (me.Gold > 1200 || camp.OwnerVillage == me.Village) && me.Man(camp, 5, 5, 10, 5);

    /// <summary>Sends swordsmen out against whoever comes near the village; true while he waits for their pay.</summary>
    private static bool Help(Seat me)
    {
        var near = me.Threat(me.Home, 50);
        if (near <= me.Men.Count(man => man.WarriorType != Builder && Vector3.Distance(man.Transform.Position, me.Home) < 50)) return false;
        if (!me.March(me.Foe!.Village, Math.Clamp(near, 1, 6))) me.Send(Swordsman, me.Foe!.Village, 1);
        return true;
    }

    private static void Buy(Seat me, int offer, long atMost)
    {
        var (shop, buff) = (me.Village.VillageBuffs!, me.Village.VillageBuffs!.AvailableBuffs[offer]);
        if (shop.GetCurrentCost(buff) <= atMost && me.Village.Purse!.TrySpend(shop.GetCurrentCost(buff))) shop.ActivateBuff(buff);
    }
}
