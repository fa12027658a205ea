using System.Globalization;
using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Sky;
using Battlefield.Strongholds;
using Content.Strongholds.Camps;
using Engine.Canvas;

namespace Harness.Battlefield;

/// <summary>
/// Sets up situations that a battle would take long to reach, for <see cref="BattleWatch"/>. "bare" hides the interface. "at tower|camp
/// NUMBER HEIGHT" looks at a tower or camp. "hour PHASE" stops the day at that time, from 0 to 1. "clash X,Z COUNT [SECONDS]" lets two
/// groups of fighters meet, and replaces the fallen for that many seconds. "raise|man|fell TOWER [LEVEL]" builds a tower, fills it with
/// warriors or destroys it. "settle" gives every village of an arena its nearest towers, and warriors who march towards a neighbour's.
/// "raid VILLAGE COUNT" sends warriors of that village against the player's, "fall VILLAGE" destroys it. "take CAMP" storms a camp,
/// "burn CAMP" shows it burnt. "foe|guard KIND X,Z" adds a foe who attacks, or who stays where he is. "drop X,Z" lays down one piece of
/// each kind of loot. "end won|lost" ends the battle.
/// </summary>
internal static class BattleStage
{
    private static Commander Controller => Find.First<Commander>()!;

    private static Village Village => Controller.LocalVillage!;

    public static void Play(string step)
    {
        if (!TryPlay(step.Split(' '))) throw new ArgumentException($"There is no step \"{step}\".");
    }

    /// <returns>Whether this class knows the step.</returns>
    public static bool TryPlay(string[] words)
    {
        switch (words[0])
        {
            case "bare": HideInterface(); break;
            case "at": LookAt(words[1] == "camp" ? Numbered<EnemyCamp>(words[2]) : Numbered<Tower>(words[2]), zoomLevel: Number(words[3])); break;
            case "hour": Find.First<DayNightPresentation>()!.SetPhase(Number(words[1])); break;
            case "clash": Clash(Place(words[1]), Whole(words[2]) / 2, reinforcedFor: words.Length > 3 ? Number(words[3]) : 0); break;
            case "foe" or "guard": Send(Enum.Parse<RaiderKind>(words[1], ignoreCase: true), Place(words[2]), marches: words[0] == "foe"); break;
            case "raise": Raise(Numbered<Tower>(words[1]), Whole(words[2])); break;
            case "man": Man(Numbered<Tower>(words[1])); break;
            case "settle": SettleAll(); break;
            case "raid": Raid(Numbered<Village>(words[1]), Whole(words[2])); break;
            case "fall": Numbered<Village>(words[1]).Get<DamageReceiverComponent>()!.ForceKillAdministrative(); break;
            case "fell": Numbered<Tower>(words[1]).TakeDamage(float.MaxValue / 4); break;
            case "take": Storm(Numbered<EnemyCamp>(words[1])); break;
            case "burn": Numbered<CampLook>(words[1]).Fate = CampFate.Destroyed; break;
            case "drop": DropLoot(Place(words[1])); break;
            case "end": Controller.BattleWaves!.EndGame(words[1] == "won"); break;
            default: return false;
        }
        return true;
    }

    private static T Numbered<T>(string number)
        where T : Component => Find.All<T>()[Whole(number)];

    private static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void HideInterface()
    {
        foreach (var page in Find.All<CanvasRoot>()) page.Owner.SetActive(false);
    }

    private static void LookAt(Component stronghold, float zoomLevel)
    {
        Controller.View.FocusOn(stronghold.Transform.Position + new Vector3(0, 0, 2));
        Controller.View.ZoomBy(Controller.View.ZoomLevel - zoomLevel);
    }

    private static void Raise(Tower tower, int level)
    {
        tower.Level.SetLevel(level);
        tower.Level.ApplyCurrentLevel();
    }

    private static void Man(Tower tower) =>
        Recruit(tower.EntrancePoint.Position + new Vector3(2, 0, -3), 30, tower.Get<WarriorDestination>()!);

    private static void Storm(EnemyCamp camp) => Recruit(camp.Transform.Position - new Vector3(0, 0, 9), 70, camp.Get<WarriorDestination>()!);

    private static void Raid(Village raider, int count) => Recruit(
        raider.Get<WarriorDestination>()!.Position, Village.Get<WarriorDestination>()!, swordsmen: count, archers: 0, builders: 0, raider);

    private static void DropLoot(Vector3 place)
    {
        foreach (var type in Enum.GetValues<LootRewardType>())
        {
            SceneObject loot = new($"Loot {type}");
            loot.Transform.Position = place + new Vector3((int)type * 4 - 4, 0, 0);
            loot.Add<LootDrop>().RewardType = type;
            loot.Add<LootFigure>();
        }
    }

    internal static Vector3 Place(string cell) => cell.Split(',') is [var x, var z]
        ? Controller.View.Ground!.On(Number(x) * Battleground.CellSize, Number(z) * Battleground.CellSize)
        : throw new FormatException($"\"{cell}\" is no place on the map; write X,Z.");

    /// <summary>Lets two groups of fighters meet at a place, and replaces the fallen for this many seconds.</summary>
    private static void Clash(Vector3 place, int perSide, float reinforcedFor)
    {
        AddFighters(place, perSide, perSide);
        Controller.Run(Reinforce(place, perSide, reinforcedFor));
    }

    /// <summary>Adds fighters on both sides of a place, the village's own in the south.</summary>
    private static void AddFighters(Vector3 place, int ownCount, int foeCount)
    {
        Recruit(place - new Vector3(0, 0, 9), ownCount, Find.All<Tower>()[^1].Get<WarriorDestination>()!);
        for (var i = 0; i < foeCount; i++)
        {
            var kind = i % 25 == 12 ? RaiderKind.Reaper : i % 4 == 3 ? RaiderKind.Slinger : RaiderKind.Thrall;
            Send(i == 40 ? RaiderKind.Boss : kind, place + new Vector3((i % 15 - 7) * 1.3f, 0, 8 + i / 15 * 1.4f));
        }
    }

    /// <summary>Replaces the fallen of both sides once a second, for this many seconds.</summary>
    private static IEnumerator<Wait> Reinforce(Vector3 place, int perSide, float seconds)
    {
        const float field = 32;
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end;)
        {
            yield return Wait.RealSeconds(1);
            var fighters = Find.All<Fighter>().Where(one => one.IsAlive && Vector3.Distance(one.Transform.Position, place) < field).ToArray();
            var foeCount = fighters.Count(static one => one.Get<Enemy>() is not null);
            AddFighters(place, Math.Max(perSide - (fighters.Length - foeCount), 0), Math.Max(perSide - foeCount, 0));
        }
    }

    private static void SettleAll()
    {
        var villages = Find.All<Village>().ToArray();
        if (villages.Length < 2) throw new InvalidOperationException("The step \"settle\" needs an arena with several villages.");
        foreach (var village in villages) Settle(village);
    }

    private static void Settle(Village village)
    {
        var towers = Find.All<Tower>().OrderBy(tower => Far(tower, village)).ToArray();
        var ownTowers = towers.Where(tower => Find.All<Village>().MinBy(other => Far(tower, other)) == village).ToArray();
        for (var i = 0; i < ownTowers.Length; i++)
        {
            ownTowers[i].Get<TeamMembership>()!.SetTeam(village.Team);
            ownTowers[i].Level.SetLevel(Math.Max(4 - i, 1));
            ownTowers[i].Level.ApplyCurrentLevel();
            Recruit(ownTowers[i].EntrancePoint.Position + new Vector3(2, 0, -3), ownTowers[i].Get<WarriorDestination>()!, 6, 6, 4, village);
        }
        Recruit(ownTowers[^1].EntrancePoint.Position, towers[ownTowers.Length].Get<WarriorDestination>()!, 24, 14, 0, village);

        static float Far(Component first, Component second) => Vector3.Distance(first.Transform.Position, second.Transform.Position);
    }

    private static void Recruit(Vector3 start, int count, WarriorDestination destination) =>
        Recruit(start, destination, count / 2, count / 3, count - count / 2 - count / 3);

    internal static void Recruit(Vector3 start, WarriorDestination destination, int swordsmen, int archers, int builders, Village? home = null)
    {
        var count = swordsmen + archers + builders;
        if (count == 0) return;
        if (home == null) home = Village;
        var purse = home.Purse!;
        var goldBefore = purse.CurrentResources;
        purse.AddResources(1e7f);
        home.ApplyReplicatedWarriorSpawnPosition(start);
        var usualRadius = home.SpawnRadius;
        home.SpawnRadius = MathF.Sqrt(count) * .8f;
        home.SpawnWarriors(WarriorType.Swordsman, destination, swordsmen);
        home.SpawnWarriors(WarriorType.Archer, destination, archers);
        home.SpawnWarriors(WarriorType.Builder, destination, builders);
        home.SpawnRadius = usualRadius;
        home.SetWarriorSpawnPoint(null);
        purse.SetResources(goldBefore);
    }

    internal static void Send(RaiderKind kind, Vector3 place, bool marches = true)
    {
        var camp = Find.First<EnemySpawner>()!;
        SimulationSpawnComponent.Ensure(camp.Owner).Spawn(BattleTemplates.Foes[kind], place, Quaternion.Identity, camp.Transform, spawned =>
        {
            var foe = spawned.Get<Enemy>()!;
            if (marches) foe.SetTargetVillage(Village);
            foe.SetAttributes(new(
                maximumHealth: kind is RaiderKind.Boss or RaiderKind.Cannon ? 3000 : 150, attackDamage: 10, unitDamage: 10, structureDamage: 10,
                villageDamage: 1, movementSpeed: 3, attackPeriod: kind == RaiderKind.Cannon ? 4 : 1.2f, armor: 0, evasion: 0));
        });
    }
}
