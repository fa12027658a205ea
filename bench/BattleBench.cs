using System.Numerics;
using Battlefield.Forces;
using Engine;
using Engine.Numerics;

namespace Bench;

/// <summary>Measures a battle of 250 warriors against 250 foes who survive every blow: sensing, steering, striking and shooting.</summary>
internal static class BattleBench
{
    private const int Hosts = 250;

    private static readonly Template Arrow = new("Arrow", static made => made.Add<Projectile>());

    private static readonly WarriorStats[] Trades =
    [
        new() { Health = 1e9f, AttackRange = 1.6f, DetectionRange = 4 },
        new() { Health = 1e9f, AttackRange = 11, MeleeRange = 1.5f, AttackSpeed = 1.8f, DetectionRange = 12, RetreatDistance = 3 },
        new() { Health = 1e9f, AttackRange = 1.8f, MaxTargetsInArc = 3 },
    ];

    public static void Run()
    {
        (Clock.FixedFrameSeconds, Preferences.File) = (1 / 60f, Path.Combine(Path.GetTempPath(), "orvane-bench", "preferences.json"));
        Chance.Seed(7);
        BattleArena arena = null!;
        Game.Register("Battle", _ => arena = new SceneObject("Arena").Add<BattleArena>());
        Game.Load("Battle");
        Game.Step();
        arena.Crowd.Settle(new(new(-100, -100), new(200, 200), static (_, _) => 0));
        var (west, east) = (Place(-60), Place(60));
        for (var i = 0; i < Hosts; i++)
        {
            Vector3 place = new(-12 - 1.2f * (i / 25), 0, 1.2f * (i % 25) - 15);
            Raise<Warrior>(place, warrior =>
            {
                warrior.WarriorType = (WarriorType)(i % 3);
                warrior.BaseStats = Trades[i % 3];
                warrior.ProjectileTemplate = i % 3 == (int)WarriorType.Archer ? Arrow : null;
            }).SetTarget(east.Add<WarriorDestination>());
            var foe = Raise<Enemy>(place with { X = -place.X }, static foe => foe.Style = new() { AttackRange = 1.8f });
            foe.SetAttributes(new(
                maximumHealth: 1e9f, attackDamage: 10, unitDamage: 10, structureDamage: 10, villageDamage: 1, movementSpeed: 4, attackPeriod: 1,
                armor: 0, evasion: 0));
            foe.SetTargetVillage(west);
        }
        // The first arrows fly after two seconds, and the first foes get into the village after twenty.
        Time("on the march", from: 60, frames: 50);
        Time("in the fight", from: 490, frames: 600);
        Profiler.TimesComponents = true;
        Profiler.Take();
        for (var i = 0; i < 100; i++) Game.Step();
        foreach (var (name, spent) in Profiler.Take().Take(8)) Console.WriteLine($"  {name,-40} {spent / 100:0.000} ms");
    }

    private static void Time(string what, int from, int frames)
    {
        for (var i = 0; i < from; i++) Game.Step();
        var quiet = 0;
        var before = GC.GetAllocatedBytesForCurrentThread();
        var times = Measure.Times(frames, () =>
        {
            var start = GC.GetAllocatedBytesForCurrentThread();
            Game.Step();
            if (GC.GetAllocatedBytesForCurrentThread() == start) quiet++;
        });
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / frames;
        var fighters = Find.All<Fighter>();
        Measure.Print($"a frame {what}", times);
        Console.WriteLine($"  {fighters.Length} units, {fighters.Count(static fighter => fighter.IsAttacking)} strike or shoot; "
            + $"{bytes} bytes a frame, none in {quiet} of {frames}");
    }

    private static Village Place(float x)
    {
        var village = new SceneObject("Village").Add<Village>();
        village.Transform.Position = new(x, 0, 0);
        return village;
    }

    private static T Raise<T>(Vector3 place, Action<T> prepare)
        where T : Component, new()
    {
        var made = SceneObject.CreateInactive(typeof(T).Name);
        made.Transform.Position = place;
        var unit = made.Add<T>();
        prepare(unit);
        made.SetActive(true);
        return unit;
    }
}
