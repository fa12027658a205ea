using System.Numerics;
using Action = Roguelike.Rig.RigAnimator.Action;

namespace Harness.Roguelike;

/// <summary>What the bot does besides where heroes fight each other.</summary>
public sealed partial class BotCommandSource
{
    private const float VanishReach = 9;

    private double nextVanishTime;

    /// <summary>How long the heavy button is held for the strongest blow.</summary>
    private float FullCharge =>
        hero.Kit.HeavyWindup * 1.1f / (hero.Stats != null ? hero.Stats.AttackSpeedMultiplier : 1) + hero.Kit.HeavyCharge + .15f;

    /// <summary>An Abrek comes out of the smoke.</summary>
    private bool TryVanish(ref PlayerCommands commands)
    {
        if (!PvpMatch.Active || hero.Class != HeroClass.Abrek || Now < nextVanishTime || target == null || !target.IsAlive
            || Way(target.Position).Length() >= VanishReach) return false;
        nextVanishTime = Now + 2;
        return commands.Guard = true;
    }

    /// <summary>
    /// A rival stands near enough to be shoved. Both see it at once, and the host's hand would always be the quicker one if chance didn't
    /// let each of them hesitate.
    /// </summary>
    private bool CatchesRival(float distance) =>
        PvpMatch.Active && distance <= PushReach && Now >= heavyHoldUntil && Chance.Value < 4 * Clock.Delta;

    /// <summary>Where a rival is in the middle of a blow.</summary>
    private Vector3? FindStrikingRival(float radius)
    {
        if (!PvpMatch.Active || Now < nextRollTime) return null;
        foreach (var rival in SceneQuery.All<PlayerController>())
            if (IsFoe(rival.Targetable) && Way(rival.Transform.Position).Length() < radius && IsStriking(rival)) return rival.Transform.Position;
        return null;
    }

    /// <summary>A guest's machine knows of it only by how the body moves.</summary>
    private static bool IsStriking(PlayerController rival) =>
        rival.Get<RigAnimator>() is { Settling: false, Current: Action.Light1 or Action.Light2 or Action.Light3 or Action.Heavy or Action.Whirlwind };
}
