using System.Numerics;
using Action = Roguelike.Rig.RigAnimator.Action;

namespace Harness.Roguelike;

/// <content>What the bot does only where heroes fight each other.</content>
public sealed partial class BotCommandSource
{
    /// <summary>Metres to a rival within which an Abrek vanishes.</summary>
    private const float VanishReach = 9;

    /// <summary>Factor by which a hero's heavy blow takes longer than his kit says. Must equal the one in PlayerController.</summary>
    private const float HeavyPace = 1.1f;

    /// <summary>Number of times a second, on average, that the bot decides to shove a rival who is in reach.</summary>
    private const float ShovesPerSecond = 4;

    private double nextVanishTime;

    /// <summary>Seconds to hold the heavy button for the strongest blow.</summary>
    private float FullCharge =>
        hero.Kit.HeavyWindup * HeavyPace / hero.Stats.AttackSpeedMultiplier + hero.Kit.HeavyCharge + .15f;

    /// <summary>Lets an Abrek vanish when a rival is near, so that he strikes out of the smoke. He has no guard: that button hides him.</summary>
    private bool TryVanish(ref PlayerCommands commands)
    {
        if (!PvpMatch.Active || hero.Class != HeroClass.Abrek || Now < nextVanishTime || target == null || !target.IsAlive
            || FlatOffset(target.Position).Length() >= VanishReach) return false;
        nextVanishTime = Now + 2;
        commands.Guard = true;
        return true;
    }

    /// <summary>
    /// Whether to shove a rival who stands near enough. Two bots notice that at the same time, so each hesitates at random; otherwise
    /// the host's would always be first.
    /// </summary>
    private bool ShouldShoveRival(float distance) =>
        PvpMatch.Active && distance <= PushReach && Now >= heavyHoldUntil && Chance.Value < ShovesPerSecond * Clock.Delta;

    /// <summary>Returns where a rival is in the middle of a blow, or null.</summary>
    private Vector3? FindStrikingRival(float radius)
    {
        if (!PvpMatch.Active || Now < nextRollTime) return null;
        foreach (var rival in SceneQuery.All<PlayerController>())
            if (IsFoe(rival.Targetable) && FlatOffset(rival.Transform.Position).Length() < radius && IsStriking(rival))
                return rival.Transform.Position;
        return null;
    }

    /// <summary>Whether a rival is in the middle of a blow. A guest's machine knows that only from how the body moves.</summary>
    private static bool IsStriking(PlayerController rival) =>
        rival.Get<RigAnimator>() is { Settling: false, Current: Action.Light1 or Action.Light2 or Action.Light3 or Action.Heavy or Action.Whirlwind };
}
