using System.Numerics;
using Battlefield.Forces;

namespace Harness.Duels;

/// <summary>A way to play a whole match. Its commander looks at the field at intervals, and gives an order or two.</summary>
/// <param name="CreateCommander">Creates the commander of one match, who is called with the match's seconds.</param>
internal sealed record Plan(string Name, Func<Action<Seat, double>> CreateCommander)
{
    private const WarriorType Builder = WarriorType.Builder, Archer = WarriorType.Archer, Swordsman = WarriorType.Swordsman;

    /// <summary>Numbers of buffs in the village's shop.</summary>
    private const int SharpBlades = 0, BerserkerRage = 6, StoneSkin = 7;

    /// <summary>Seconds between two looks at the field.</summary>
    public double Cadence { get; init; } = 2;

    public static IReadOnlyList<Plan> All { get; } =
    [
        new("rush", static () => static (me, _) => Rush(me)),

        // Attacks at once like "rush", but with half of the gold; the other half builds.
        new("raid", static () =>
        {
            var (hasRaided, playAsPerson) = (false, PlayAsPerson(0));
            return (me, now) =>
            {
                if (!hasRaided) hasRaided = Attack(me, swordsmen: 10, archers: 0);
                else playAsPerson(me, now);
            };
        }),

        // Raises three towers full of archers first, then an army.
        new("towers", static () => static (me, _) =>
        {
            if (DefendVillage(me) || BuildTowers(me, 3, archers: 7, swordsmen: 3)) return;
            AttackWithArmy(me, swordsmen: 8, archers: 4);
        }),

        // Plays like "mixed", but takes a camp once the first tower stands, and starts from there.
        new("camp", static () =>
        {
            var playAsPerson = PlayAsPerson(0);
            return (me, now) =>
            {
                if (!me.Towers.Any() || DefendVillage(me) || !TakeCamp(me)) playAsPerson(me, now);
            };
        }),

        // Raises two towers, and then sends armies that destroy the rival's, with all who are in them.
        new("siege", static () => static (me, _) =>
        {
            if (!DefendVillage(me) && !BuildTowers(me, 2, archers: 2, swordsmen: 1))
                AttackWithArmy(me, swordsmen: 8, archers: 2, me.HostileTowers.FirstOrDefault());
        }),

        // Raises three towers that earn well, and then storms with all its gold and the buffs that make swordsmen hardest to stop.
        new("storm", static () => static (me, _) =>
        {
            if (DefendVillage(me) || BuildTowers(me, 3, archers: 5, swordsmen: 2)) return;
            if (me.Towers.Any(tower => me.SendMissing(tower, builders: 12, archers: 5, swordsmen: 2)) || me.Gold < 2600) return;
            foreach (var buff in (ReadOnlySpan<int>)[StoneSkin, SharpBlades, BerserkerRage]) Buy(me, buff, me.Gold / 4);
            AttackWithAll(me);
        }),

        // Sends as many builders as earn something, and an army only when the income is high.
        new("gold", static () => static (me, now) =>
        {
            if (BuildTowers(me, 4, archers: 1, swordsmen: 1)) return;
            if (now < 420 && me.Towers.Any(tower => me.SendMissing(tower, builders: 20, archers: 3, swordsmen: 1))) return;
            AttackWithArmy(me, swordsmen: 12, archers: 6);
        }),

        // Plays like a person who knows the game: a tower, a raid, a second tower, help where it is needed, and ever larger groups.
        new("mixed", static () => PlayAsPerson(0)),

        // Plays like "mixed", but begins two minutes late.
        new("late", static () => PlayAsPerson(120)),

        // Builds towers and never attacks. Such a plan mustn't win, and mustn't hold up the end.
        new("idle", static () => static (me, _) => BuildTowers(me, 4, archers: 7, swordsmen: 3)),

        // Plays like the bots that players meet.
        new("bot", static () => static (me, _) => me.PlayAsBot()) { Cadence = .5 },
    ];

    public static Plan Of(string name) => All.FirstOrDefault(plan => plan.Name == name)
        ?? throw new ArgumentException($"There is no plan called \"{name}\". Choose from {string.Join(", ", All.Select(static plan => plan.Name))}.");

    /// <param name="idleSeconds">Seconds for which only besiegers are shelled.</param>
    private static Action<Seat, double> PlayAsPerson(double idleSeconds)
    {
        var raidCount = 0;
        return (me, now) =>
        {
            me.StrikeBesiegers();
            if (now < idleSeconds || DefendVillage(me)) return;
            if (BuildTowers(me, Math.Min(1 + raidCount / 2, 4), archers: 3 + raidCount, swordsmen: 1 + raidCount / 2)) return;
            var size = Math.Min(4 + raidCount, 14);
            if (AttackWithArmy(me, size, size / 2)) raidCount++;
        };
    }

    /// <summary>
    /// Turns all gold into swordsmen with sharp blades, who run to the nearest hostile village while shells clear their way. Others
    /// follow in groups.
    /// </summary>
    private static void Rush(Seat me)
    {
        if (me.NearestFoe is { } foe) me.StrikeNear(foe.Home);
        Buy(me, SharpBlades, 160);
        if (me.Warriors.Any()) Attack(me, swordsmen: 6, archers: 0);
        else AttackWithAll(me);
    }

    /// <summary>Sends as many swordsmen as the gold pays for.</summary>
    private static void AttackWithAll(Seat me) =>
        Attack(me, Enumerable.Range(1, 20).Last(count => count == 1 || me.Price(Swordsman, count) <= me.Gold), 0);

    /// <summary>Sends warriors to a place, or to the nearest hostile village if none is given.</summary>
    private static bool Attack(Seat me, int swordsmen, int archers, Component? place = null) =>
        (place.OrNull() ?? me.NearestFoe?.Village.OrNull()) is { } goal && me.SendGroup(goal, swordsmen, archers);

    /// <summary>Attacks with sharp blades, and with more warriors the more gold there is.</summary>
    private static bool AttackWithArmy(Seat me, int swordsmen, int archers, Component? place = null)
    {
        if (me.Price(Swordsman, swordsmen) + me.Price(Archer, archers) > me.Gold) return false;
        Buy(me, SharpBlades, me.Gold / 5);
        while (swordsmen < 20 && me.Price(Swordsman, swordsmen + 2) + me.Price(Archer, archers + 1) < .8 * me.Gold)
            (swordsmen, archers) = (swordsmen + 2, archers + 1);
        return Attack(me, swordsmen, archers, place);
    }

    /// <summary>
    /// Builds towers near home until there are this many, and puts warriors into all of them. Returns whether there was something to
    /// do.
    /// </summary>
    private static bool BuildTowers(Seat me, int towers, int archers, int swordsmen)
    {
        me.StrikeBesiegers();
        foreach (var tower in me.Towers)
            if (tower.Health < .7f * tower.MaxHealth && me.Village.GetAssignedWarriors(tower.Get<WarriorDestination>()).Builders < 2)
            {
                me.Send(Builder, tower, 1);
                return true;
            }
        foreach (var tower in me.Towers)
            if (me.SendMissing(tower, builders: 0, archers, swordsmen)) return true;
        if (me.Towers.Count() >= towers || me.Ruins.FirstOrDefault().OrNull() is not { } ruin) return false;
        if (Vector3.Distance(ruin.Transform.Position, me.Home) > 120) return false;
        me.SendMissing(ruin, builders: 10, archers: 1, swordsmen: 1);
        return true;
    }

    /// <summary>Takes the nearest camp that no other village holds. Returns whether it is still busy with that.</summary>
    private static bool TakeCamp(Seat me) =>
        me.Camps.FirstOrDefault(camp => camp.OwnerVillage == null || camp.OwnerVillage == me.Village).OrNull() is { IsCaptured: false } camp
        && (me.Gold > 1200 || camp.OwnerVillage == me.Village) && me.SendMissing(camp, builders: 5, archers: 5, swordsmen: 10, batch: 5);

    /// <summary>Sends swordsmen against foes near the village. Returns whether these outnumber its defenders.</summary>
    private static bool DefendVillage(Seat me)
    {
        var foesNearHome = me.CountFoesNear(me.Home, 50);
        if (foesNearHome <= me.Warriors.Count(man => man.WarriorType != Builder && Vector3.Distance(man.Transform.Position, me.Home) < 50))
            return false;
        if (!me.SendGroup(me.NearestFoe!.Village, Math.Clamp(foesNearHome, 1, 6))) me.Send(Swordsman, me.NearestFoe!.Village, 1);
        return true;
    }

    private static void Buy(Seat me, int buffIndex, long maxPrice)
    {
        var (shop, buff) = (me.Village.VillageBuffs!, me.Village.VillageBuffs!.AvailableBuffs[buffIndex]);
        if (shop.GetCurrentCost(buff) <= maxPrice && me.Village.Purse!.TrySpend(shop.GetCurrentCost(buff))) shop.ActivateBuff(buff);
    }
}
