using System.Numerics;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.Lights;
using Content.Strongholds.Towers;
using Domain.Match.DayNight;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Soak;

/// <summary>Checks what must always be true in a battle that a player fights alone.</summary>
internal static class BattleChecks
{
    /// <summary>Metres around a fighter in which there must be ground to stand on, and how far above or below it he may be.</summary>
    private const float MaxSideStep = .3f, MaxHeightError = .6f;

    /// <summary>Game seconds after which a fighter is stuck who has a goal and doesn't get nearer, and metres that count as a step.</summary>
    private const float StuckSeconds = 150, MinStep = 2;

    /// <summary>More gold than a village can earn in a battle.</summary>
    private const long MaxGold = 1_000_000;

    /// <summary>Rounds after which a player who presses buttons at random must have left a page.</summary>
    private const int MaxPageRounds = 240;

    /// <summary>Where fighters last made a step, and when, by the ids of their walkers.</summary>
    private static readonly Dictionary<int, (Vector3 Place, double Since)> Steps = [];

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("people stand on the land", WhileFighting(Ground)),
        ("people get on", WhileFighting(Progress)),
        ("the dead rest", WhileFighting(Dead)),
        ("gold has bounds", InBattle(Gold)),
        ("towers look as they are", WhileFighting(Towers)),
        ("one page asks at a time", InBattle(Pages)),
        ("time goes on", InBattle(Time)),
        ("day and night agree", WhileFighting(Hours)),
        ("battles end", WhileFighting(End)),
    ];

    private static Commander Hand => Find.First<Commander>()!;

    private static Action<Findings> InBattle(Action<Findings> check) => findings =>
    {
        if (Find.First<Commander>() is { OfflineMatch: not null } commander && commander.LocalVillage != null
            && Find.First<BattleInterface>() is { Hud: not null, IsActiveAndEnabled: true }) check(findings);
    };

    /// <summary>Checks only while time passes, since the picture can't catch up with the rules while it stands still.</summary>
    private static Action<Findings> WhileFighting(Action<Findings> check) => InBattle(findings =>
    {
        if (Clock.Scale > 0) check(findings);
    });

    private static void Ground(Findings findings)
    {
        foreach (var fighter in Find.All<Fighter>())
        {
            if (fighter.IsDead) continue;
            var position = fighter.Transform.Position;
            if (!fighter.Walker.IsOnGround) findings.Add($"a {fighter.Name} walks where there is no ground", 3);
            else if (!fighter.Arena!.TryFindWalkable(position, MaxSideStep, out var ground))
                findings.Add($"a {fighter.Name} stands in a wall or outside the land", 2);
            else if (MathF.Abs(ground.Y - position.Y) > MaxHeightError) findings.Add($"a {fighter.Name} stands in the air or in the ground", 3);
        }
    }

    private static void Progress(Findings findings)
    {
        foreach (var fighter in Find.All<Fighter>())
        {
            var (walker, position) = (fighter.Walker, fighter.Transform.Position);
            var isResting = fighter.IsDead || fighter.IsAttacking || !walker.HasGoal || walker.HasArrived || walker.Stopped;
            if (isResting || !Steps.TryGetValue(walker.Id, out var lastStep) || Vector3.Distance(lastStep.Place, position) > MinStep)
                Steps[walker.Id] = (position, Clock.Now);
            else if (Clock.Now - lastStep.Since > StuckSeconds)
                findings.Add($"a {fighter.Name} has a goal and doesn't get there{(walker.IsCutOff ? ", since he is cut off" : "")}");
        }
    }

    private static void Dead(Findings findings)
    {
        foreach (var fighter in Find.All<Fighter>())
            if (fighter.IsDead && (fighter.IsAttacking || fighter.Walker.IsOnGround || fighter.Speed > 0))
                findings.Add($"a dead {fighter.Name} moves or strikes");
    }

    private static void Gold(Findings findings)
    {
        var purse = Hand.LocalVillage!.Purse!;
        if (purse.CurrentResources is < 0 or > MaxGold) findings.Add("the village has an impossible amount of gold");
        if (!purse.TryGetProductionPerSecond(out var rate) || !(rate >= 0 && rate < MaxGold))
            findings.Add("the village has an impossible income");
    }

    private static void Towers(Findings findings)
    {
        foreach (var tower in Find.All<Tower>())
        {
            var look = tower.Get<TowerLook>()!;
            if (look.Level != tower.Level.CurrentLevel) findings.Add("a tower is higher or lower than it looks", 3);
            if (look.Banner != TeamColours.Of(tower.OwnerTeam)) findings.Add("a tower has another side's colours", 3);
            if (!tower.IsRuin && tower.OwnerVillage == null) findings.Add("a tower that stands has no owner", 3);
            if (!tower.IsRuin && tower.Health <= 0) findings.Add("a tower without health stands", 3);
        }
    }

    private static void Pages(Findings findings)
    {
        var hud = Find.First<BattleInterface>()!.Hud!;
        var openPages = hud.Page.Transform.Children.ToArray().Where(static page =>
            page.Owner.ActiveSelf && page.Name is "Upgrade confirmation" or "Reward Modal Scrim" or "Game Over").ToArray();
        if (openPages.Length > 1) findings.Add($"{string.Join(" and ", openPages.Select(static page => page.Name))} ask at once", 2);
        // The simulated player tries to leave it all the time.
        foreach (var page in openPages) findings.Add($"{page.Name} can't be left", MaxPageRounds);
        if (openPages.Length == 0) return;
        foreach (var button in Button.All)
            if (button.IsUsable && button.TakesFocus && !openPages.Any(page => IsBelow(button.Transform, page)))
                findings.Add($"{button.Name} can be used behind {openPages[0].Name}", 2);
    }

    private static bool IsBelow(Transform? transform, Transform page)
    {
        for (var ancestor = transform; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor == page) return true;
        return false;
    }

    /// <summary>Checks that a battle stands still exactly while it asks the player something, or while he is at another window.</summary>
    private static void Time(Findings findings)
    {
        var hud = Find.First<BattleInterface>()!;
        var isAsking = hud.IsEndShown || Find.First<LeaveQuestion>() is not null
            || hud.Hud!.Page.Transform.Children.ToArray().Any(static page => page.Owner.ActiveSelf && page.Name == "Reward Modal Scrim");
        var shouldWait = isAsking || !Screen.HasFocus && !Input.IgnoresDevices;
        if (shouldWait != (Clock.Scale == 0))
            findings.Add(shouldWait ? "the battle goes on behind a question" : "the battle stands still for no reason", 2);
    }

    private static void Hours(Findings findings)
    {
        if (Hand.Get<MatchDayNightRuntime>() is not { } dayNight) return;
        var isNight = dayNight.TimeOfDay.Read().Stage switch { DayNightStage.Night => true, DayNightStage.Day => false, _ => (bool?)null };
        if (isNight is { } night && (LocalLightField.Night > .5f) != night)
            findings.Add("it is night for the rules and day for the light, or the other way round", 2);
    }

    private static void End(Findings findings)
    {
        var waves = Hand.BattleWaves!;
        if (!waves.HasEnded && waves.AreAllSpawnersComplete && waves.LivingEnemyCount == 0)
            findings.Add("no more foes come, but the battle goes on", 30);
    }
}
