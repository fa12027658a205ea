namespace Roguelike.Foes;

public sealed partial class AbrekAmbusher
{
    /// <summary>Damage a second while a hero is held down, before the wave's factor.</summary>
    private const float PinDps = 7.5f;

    /// <summary>Seconds between two stabs.</summary>
    private const float PinTick = .5f;

    /// <summary>Seconds after which the hero is free in any case.</summary>
    private const float PinMax = 5;

    /// <summary>Seconds after which kinsmen come to help.</summary>
    private const float KinReactMin = 1.5f, KinReactMax = 2;

    private const float HoldDistance = .85f;

    /// <summary>Shares of the struggle that each press gains, and that each second loses. At 1 the hero is free.</summary>
    private const float StrugglePerPress = .075f, StruggleDecay = .05f;

    /// <summary>Seconds in which only one press counts.</summary>
    private const float PressGap = .1f;

    private PinnedCommands? pinned;
    private float struggle, pinDealt;
    private double kinReactAt, nextTick, nextPress;

    private void Pin(CombatTargetComponent target, float dealt)
    {
        ShowHit(target, dealt, crit: true);
        (pinDealt, struggle) = (dealt, 0);
        kinReactAt = Clock.Now + Chance.Between(KinReactMin, KinReactMax);
        nextTick = Clock.Now + PinTick;
        prey!.Interrupt();
        prey.CommandSource = pinned = new(prey.CommandSource, this);
        Begin(Phase.Pin);
        FollowPinnedHero();
        Relay(Cue.Pin);
        Log.Info(
            $"{LogMarkers.Abrek} pinned {prey.Name} ({dealt:F0} on landing); kinsmen react in {kinReactAt - Clock.Now:F1} s");
    }

    private void HoldDown()
    {
        var target = LivingPrey();
        if (target == null)
        {
            Release("his prey fell");
            return;
        }
        // A hero who is held down can only evade because he has just cheated death. The next stab would kill him after all.
        if (prey!.Protection.Evasion >= 1)
        {
            Release("death let go of his prey");
            return;
        }
        FollowPinnedHero();
        struggle = MathF.Max(0, struggle - StruggleDecay * Clock.Delta);
        if (struggle >= 1) Release("struggled free");
        else if (Elapsed >= PinMax) Release("wrenched free at the limit");
        else if (Clock.Now >= nextTick) Stab(target);
    }

    private void Stab(CombatTargetComponent target)
    {
        nextTick += PinTick;
        var dealt = MeleeStrike.Strike(self, target, new(damageScale * PinDps * PinTick, canEvade: false));
        pinDealt += dealt;
        if (rig != null) rig.Strike(RigAnimator.Action.Lunge, .1f, .25f);
        var victim = target.Get<RigAnimator>();
        if (victim != null) victim.Stagger(.2f, 14);
        ShowHit(target, dealt, crit: false);
        GameFeel.ShakeAt(target.Position, .35f, .15f, 3);
        Relay(Cue.PinTick);
    }

    private void FollowPinnedHero()
    {
        var preyBody = prey!.Transform;
        var outward = Ground.Flat(At - preyBody.Position);
        var side = outward.Length() < .1f ? -preyBody.Forward : outward.Unit();
        Transform.Position = preyBody.Position + side * HoldDistance;
        Transform.Rotation = Rotations.Look(-side);
        PosePinned(prey, side, heaves: Clock.Now < nextPress ? 14 : 0);
    }

    /// <summary>Lays the hero on his back, with the ambusher kneeling on him.</summary>
    /// <param name="side">Direction from the hero to the ambusher.</param>
    /// <param name="heaves">Degrees by which the hero rears up as he struggles.</param>
    private void PosePinned(PlayerController hero, Vector3 side, float heaves)
    {
        BodyTilt.Hold(hero.Owner, -side, 90 - heaves, side * .45f + Vector3.UnitY * .2f, facing: side);
        BodyTilt.Hold(Owner, -side, 18, side * -.45f + Vector3.UnitY * .02f);
    }

    private void Struggle()
    {
        if (phase != Phase.Pin || Clock.Now < nextPress) return;
        nextPress = Clock.Now + PressGap;
        struggle += StrugglePerPress;
        Relay(Cue.Pin, reliable: false);
        if (JuiceKit.Clips["clothClips"] is { Length: > 0 } cloth)
            JuiceKit.PlayClip(
                "abrek-struggle", SoundDice.Pick<SoundClip>(cloth), At + Vector3.UnitY, .7f, SoundDice.Between(.9f, 1.15f), 40);
    }

    private void Release(string why)
    {
        RestoreCommands();
        if (prey != null)
        {
            var away = Ground.Flat(At - prey.Transform.Position);
            Transform.Position += (away.Length() < .1f ? -Transform.Forward : away.Unit()) * 1.2f;
        }
        MakeSolid();
        JuiceKit.PlayClang(At + Vector3.UnitY * 1.2f);
        Relay(Cue.Release);
        Log.Info(
            $"{LogMarkers.Abrek} released {(prey != null ? prey.Name : "nobody")}: {why} after {Elapsed:F1} s, "
            + $"pin damage {pinDealt:F0}");
        Stun();
    }

    /// <summary>Gives the hero his own commands back, unless another source has replaced them meanwhile.</summary>
    private void RestoreCommands()
    {
        if (pinned is not null && prey != null && ReferenceEquals(prey.CommandSource, pinned)) prey.CommandSource = pinned.Inner;
        pinned = null;
        ReleaseBodies();
    }

    private void ReleaseBodies()
    {
        if (prey != null) BodyTilt.Release(prey.Owner);
        BodyTilt.Release(Owner);
    }

    private static void ShowHit(CombatTargetComponent target, float dealt, bool crit) =>
        CoopFx.Show(CoopFx.Kind.Hit, target.AimPoint.Position, dealt, (byte)(crit ? CoopFx.CritHit : 0));

    /// <summary>Commands of a hero who is held down: he can only look around and struggle.</summary>
    private sealed class PinnedCommands(IPlayerCommandSource? inner, AbrekAmbusher pinner) : IPlayerCommandSource
    {
        public IPlayerCommandSource? Inner => inner;

        public PlayerCommands ReadCommands()
        {
            var commands = inner.OrNull()?.ReadCommands() ?? default;
            if ((commands.LightAttack || commands.HeavyAttack || commands.Dodge) && pinner != null) pinner.Struggle();
            return new() { CameraYawDelta = commands.CameraYawDelta, CameraPitchDelta = commands.CameraPitchDelta };
        }
    }
}
