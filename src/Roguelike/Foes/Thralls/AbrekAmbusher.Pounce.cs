namespace Roguelike.Foes;

public sealed partial class AbrekAmbusher
{
    private const float TellSeconds = 1, LeapSeconds = .35f, StunSeconds = .9f;

    /// <summary>Damage of the leap, before the wave's factor.</summary>
    private const float PounceDamage = 9;

    /// <summary>Metres that the ambusher rises in the middle of his leap.</summary>
    private const float LeapHeight = 1.1f;

    /// <summary>Metres from the landing within which the prey is caught.</summary>
    private const float LandReach = 1.7f;

    private Vector3 leapFrom, leapTo;

    /// <summary>Steps out of hiding. For a second all players can see what the ambusher is about to do.</summary>
    private void Reveal(float distance)
    {
        Begin(Phase.Tell);
        Hide(false);
        var toPrey = Ground.Flat(prey!.Transform.Position - At);
        if (toPrey.LengthSquared() > .01f) Transform.Rotation = Rotations.Look(toPrey);
        PlaySting(At);
        Relay(Cue.Tell);
        JuiceKit.PlayEverywhere(SharedSound.KnifeDraw, At + Vector3.UnitY * 1.2f);
        if (rig != null) rig.Windup(RigAnimator.Action.Lunge, TellSeconds);
        Log.Info($"{LogMarkers.Abrek} tell: pounce on {prey.Name} from {distance:F1} m");
    }

    private void Crouch()
    {
        if (prey != null) Turn(prey.Transform.Position - At, 900);
        if (Elapsed >= TellSeconds) Leap();
    }

    private void Leap()
    {
        leapFrom = At;
        var offset = prey != null ? Ground.Flat(prey.Transform.Position - At) : Transform.Forward;
        leapTo = leapFrom + offset.Unit() * MathF.Max(0, offset.Length() - .6f);
        if (body != null) body.Enabled = false;
        if (rig != null) rig.Release(LeapSeconds, .3f);
        JuiceKit.PlayEverywhere(SharedSound.ThrallSwing, At);
        Begin(Phase.Leap);
    }

    private void Fly()
    {
        var t = Math.Clamp(Elapsed / LeapSeconds, 0, 1);
        Transform.Position = Vector3.Lerp(leapFrom, leapTo, t) + Vector3.UnitY * (4 * LeapHeight * t * (1 - t));
        if (t >= 1) Land();
    }

    private void Land()
    {
        MakeSolid();
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, .5f);
        var target = LivingPrey();
        if (target == null)
        {
            Stun("pounce found nobody");
            return;
        }
        var distance = Ground.Distance(target.Position, At);
        if (distance > LandReach)
        {
            Stun($"pounce missed ({distance:F1} m off)");
            return;
        }
        var damage = PounceDamage * damageScale;
        var factor = target.Get<IDirectionalDefense>()?.MitigateFrom(At, self, new(damage, IsUnblockable: true)) ?? 1;
        var dealt = MeleeStrike.Strike(self, target, new(factor * damage, canEvade: true));
        if (factor < 1) Stun(factor > 0 ? "pounce blocked" : "pounce parried");
        else if (dealt <= 0) Stun("pounce dodged");
        else Pin(target, dealt);
    }

    /// <summary>Leaves the ambusher stunned, after which he flees.</summary>
    /// <param name="why">Reason for the log if his attack has failed.</param>
    private void Stun(string? why = null)
    {
        if (why is not null) Log.Info($"{LogMarkers.Abrek} foiled: {why}");
        MakeSolid();
        if (rig != null)
        {
            rig.Cancel();
            rig.Stagger(.5f, 20);
        }
        Begin(Phase.Stunned);
    }
}
