using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    /// <summary>Metres between which a bowman keeps his foes.</summary>
    private const float KiteMin = 7, KiteMax = 12;

    private const float BowReach = 25;

    private void EngageAsBowman(ref PlayerCommands commands, Vector3 toTarget)
    {
        if (SkillTargeting.Prey(hero, BowReach).OrNull() is { } prey && FlatOffset(prey.Position) is var toPrey && toPrey.Length() > .1f)
            commands.CameraYawDelta = Angles.Shortest(hero.CameraYaw, Ground.Yaw(toPrey)) * MathF.Min(1, Clock.Delta * 10);
        var nearest = FindNearestFoe();
        var fromFoe = nearest != null ? -FlatOffset(nearest.Position) : default;
        var foeDistance = nearest != null ? fromFoe.Length() : float.PositiveInfinity;
        if (FindIncomingRock(6).OrNull() is { } rock && hero.DodgeReady())
        {
            var fromRock = -FlatOffset(rock.Transform.Position);
            Roll(ref commands, ChooseSide(fromRock.Length() > .1f ? fromRock.Unit() : Vector3.UnitZ));
            return;
        }
        if (foeDistance < KiteMin)
        {
            var retreat = foeDistance > .1f ? fromFoe.Unit() : -hero.Transform.Forward;
            commands.Move = DirectionToMove((.8f * retreat + .45f * sidestepSign * Vector3.Cross(Vector3.UnitY, retreat)).Unit());
            if (foeDistance < 2.5f && hero.DodgeReady() && !hero.IsDrawingBow)
            {
                commands.Dodge = true;
                sidestepSign = -sidestepSign;
                return;
            }
        }
        else if (toTarget.Length() > KiteMax) commands.Move = MoveToward(toTarget);
        if (FireReadyAbilities(ref commands) || Now < nextAttackTime || hero.IsDrawingBow) return;
        if (foeDistance >= 6 && AnyGiantWithin(BowReach))
        {
            commands.HeavyAttack = true;
            heavyHoldUntil = Now + 1.5f / hero.Stats.AttackSpeedMultiplier + .05f;
            nextAttackTime = heavyHoldUntil + .15f;
        }
        else if (foeDistance <= BowReach)
        {
            commands.LightAttack = true;
            nextAttackTime = Now + .3f;
        }
    }

    private bool AnyGiantWithin(float reach)
    {
        foreach (var giant in SceneQuery.All<UlmarGiant>())
            if (giant.Self != null && giant.Self.IsAlive && FlatOffset(giant.Transform.Position).Length() <= reach) return true;
        return false;
    }
}
