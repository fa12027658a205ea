using System.Numerics;

namespace Harness.Roguelike;

/// <summary>
/// Plays a hero as a player would: it looks at the scene and presses the same buttons. It never moves anything itself, so its runs test
/// the real game.
/// </summary>
public sealed partial class BotCommandSource(PlayerController hero, bool seekChests, BotProfile profile) : IPlayerCommandSource
{
    /// <summary>
    /// Seconds for which the bot keeps its target; metres to a fallen partner within which it goes to help, and at which it stops; and
    /// metres around the hero within which foes count as near.
    /// </summary>
    private const float RetargetSeconds = .3f, RescueReach = 40, RescueStopDistance = 1.2f, PushReach = 2.5f;

    private CombatTargetComponent? target;
    private double nextRetargetTime, nextAttackTime, heavyHoldUntil, nextSwatTime, nextPushTime, nextRollTime;
    private int attacksSinceHeavy;
    private int sidestepSign = 1;
    private bool rescueLogged;

    /// <summary>Whether the bot leaves fallen partners where they are.</summary>
    public static bool NoRescue { get; set; }

    private static double Now => Clock.Now;

    private Vector3 Position => hero.Transform.Position;

    private bool Defends => profile != BotProfile.Facetank;

    public PlayerCommands ReadCommands()
    {
        PlayerCommands commands = new() { HeavyHeld = Now < heavyHoldUntil };
        if (IsPinned)
        {
            Struggle(ref commands);
            return commands;
        }
        if (Now >= nextRetargetTime)
        {
            nextRetargetTime = Now + RetargetSeconds;
            target = ChooseTarget();
        }
        if (NoRescue || !TryRescueFallen(ref commands))
        {
            if (TryVanish(ref commands)) return commands;
            if (target == null || !target.IsAlive) SeekChest(ref commands);
            else if (profile == BotProfile.Spammer) EngageAsSpammer(ref commands);
            else EngageFoe(ref commands, target);
        }
        commands.Move = SlideIfStuck(commands.Move);
        return commands;
    }

    /// <summary>Returns the move that leads to a place at this offset, out of a gorge or into it if necessary.</summary>
    private Vector2 MoveToward(Vector3 offset) => DirectionToMove(ArenaPassage.WayTo(Position, offset).Unit());

    /// <summary>Returns the direction of the stick that moves the hero in a direction of the world, as seen by his camera.</summary>
    private Vector2 DirectionToMove(Vector3 direction)
    {
        var turned = Vector3.Transform(direction, Rotations.About(Vector3.UnitY, -hero.CameraYaw));
        return new(turned.X, turned.Z);
    }

    private Vector3 WorldDirection(Vector2 move) => PlayerController.ViewRelative(hero.CameraYaw, move);

    private Vector3 FlatOffset(Vector3 to) => Ground.Flat(to - Position);

    private void Roll(ref PlayerCommands commands, Vector3 direction)
    {
        (commands.Dodge, commands.Move) = (true, DirectionToMove(direction));
        nextRollTime = Now + hero.Kit.DodgeCooldown;
    }

    /// <summary>Returns a direction to the side: to the left and to the right in turn.</summary>
    private Vector3 ChooseSide(Vector3 direction)
    {
        var side = Vector3.Cross(Vector3.UnitY, direction) * sidestepSign;
        sidestepSign = -sidestepSign;
        return side;
    }

    private bool TryRescueFallen(ref PlayerCommands commands)
    {
        var (fallen, nearestDistance) = (default(PlayerController), RescueReach);
        foreach (var partner in SceneQuery.All<PlayerController>())
        {
            if (partner == hero || partner.Health == null || !partner.Health.IsDead) continue;
            var distance = FlatOffset(partner.Transform.Position).Length();
            if (distance <= nearestDistance) (fallen, nearestDistance) = (partner, distance);
        }
        if (fallen == null)
        {
            rescueLogged = false;
            return false;
        }
        var foe = FindNearestFoe();
        if (nearestDistance > 8 && foe != null && FlatOffset(foe.Position).Length() < 6) return false;
        if (!rescueLogged) Log.Info("[RoguelikeHarness] bot: going to fallen kin");
        rescueLogged = true;
        commands.Move = nearestDistance > RescueStopDistance ? DirectionToMove(FlatOffset(fallen.Transform.Position).Unit()) : default;
        return true;
    }

    private void EngageAsSpammer(ref PlayerCommands commands)
    {
        if (!CanStrike(target!, MeleeStrike.Distance(Position, target!))) commands.Move = MoveToward(FlatOffset(target!.Position));
        if (Now < nextAttackTime) return;
        commands.LightAttack = true;
        nextAttackTime = Now + .25f;
    }

    /// <summary>Fights with the blade. Threats come first, then dangerous ground, then the foe.</summary>
    private void EngageFoe(ref PlayerCommands commands, CombatTargetComponent foe)
    {
        var toTarget = FlatOffset(foe.Position);
        var distance = MeleeStrike.Distance(Position, foe);
        if (hero.CounterWindowOpen && distance <= 3.2f)
        {
            commands.LightAttack = true;
            nextAttackTime = Now + .3f;
            return;
        }
        if (Defends && (TryPush(ref commands, distance) || EvadeSwordGiant(ref commands, toTarget) || TryGuard(ref commands)
            || EvadeFireBosses(ref commands, toTarget))) return;
        if (FireReadyAbilities(ref commands)) return;
        if (Defends && FindWindingThreat(2.8f) is { } threat)
        {
            var away = -FlatOffset(threat).Unit();
            Roll(ref commands, (.85f * ChooseSide(away) + .35f * away).Unit());
            return;
        }
        if (HazardPatch.Containing(Position).OrNull() is { } fire)
        {
            var escape = -FlatOffset(fire.Transform.Position);
            commands.Move = DirectionToMove(escape.Length() > .1f ? escape.Unit() : Vector3.UnitZ);
            return;
        }
        if (hero.Class == HeroClass.Bowman)
        {
            EngageAsBowman(ref commands, toTarget);
            return;
        }
        if (Now >= nextSwatTime && FindIncomingRock(4.5f) != null)
        {
            commands.LightAttack = true;
            nextSwatTime = Now + .6f;
            return;
        }
        Approach(ref commands, foe, ref toTarget, ref distance);
        if (distance <= 2.8f && Now >= nextAttackTime) Strike(ref commands);
    }

    /// <summary>Shoves a crowd back, or a rival who stands too near, by guard and attack at once. Returns whether it did.</summary>
    private bool TryPush(ref PlayerCommands commands, float distance)
    {
        if (Now < nextPushTime || hero.GuardBroken || hero.StaminaFraction < .3f) return false;
        if (ShouldShoveRival(distance)) nextPushTime = Now + 5;
        else if (CountFoesNear(Position, PushReach) >= 3) nextPushTime = Now + .8f;
        else return false;
        commands.Guard = commands.LightAttack = true;
        return true;
    }

    /// <summary>Raises the guard for a blow that is about to land. Returns whether it did.</summary>
    private bool TryGuard(ref PlayerCommands commands)
    {
        var canBlock = hero.StaminaFraction > .6f && !hero.GuardBroken;
        if (canBlock ? !ThrallBlowLanding(3.2f, .4f) : hero.DodgeReady() || !ThrallBlowLanding(3.2f, .15f)) return false;
        commands.Guard = true;
        return true;
    }

    /// <summary>Moves up to a foe, around its shield, or to a serpent's throat while that is bared.</summary>
    private void Approach(ref PlayerCommands commands, CombatTargetComponent foe, ref Vector3 toTarget, ref float distance)
    {
        if (Defends && foe.Get<SarmakBoss>() != null && SarmakBoss.BaredThroat(out var throat))
        {
            toTarget = FlatOffset(throat);
            distance = toTarget.Length();
            if (distance > 1) commands.Move = MoveToward(toTarget);
        }
        else if (distance <= 4 && FlankingStep(foe, toTarget) is var flank && flank != default) commands.Move = DirectionToMove(flank);
        else if (!CanStrike(foe, distance)) commands.Move = MoveToward(toTarget);
    }

    /// <summary>Whether a blow would reach a foe. A blow turns to foes ahead, but never to one behind.</summary>
    private bool CanStrike(CombatTargetComponent foe, float distance) => distance <= 2.2f && hero.Faces(foe, 60);

    /// <summary>Strikes three light blows and then a heavy one, which is charged when hardly any foe is near.</summary>
    private void Strike(ref PlayerCommands commands)
    {
        if (++attacksSinceHeavy < 4)
        {
            commands.LightAttack = true;
            nextAttackTime = Now + .45f;
            return;
        }
        attacksSinceHeavy = 0;
        commands.HeavyAttack = true;
        heavyHoldUntil = Now + (PvpMatch.Active && Chance.Value < .5f ? FullCharge
            : CountFoesNear(Position, 6) <= 1 ? Chance.Between(.8f, 2.1f)
            : 0);
        nextAttackTime = Now + 1.8f;
    }
}
