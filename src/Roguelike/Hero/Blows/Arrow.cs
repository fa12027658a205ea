namespace Roguelike.Hero;

/// <summary>
/// An arrow or a thrown knife. It flies straight, turns slightly toward its target, and is drawn along an arc. The shooter decides what
/// it does.
/// </summary>
public sealed class Arrow : Component
{
    /// <summary>Degrees a second by which an arrow turns toward its target.</summary>
    private const float TurnSpeed = 90;

    /// <summary>Metres beside a body at which it is still hit.</summary>
    private const float HitMargin = .3f;

    /// <summary>Metres of the flight between two checks for a hit.</summary>
    private const float SubStep = .25f;

    /// <summary>Metres after which an arrow disappears in any case.</summary>
    private const float MaxFlight = 40;

    /// <summary>Metres after which it disappears beyond the place where its target stood.</summary>
    private const float Overshoot = 12;

    /// <summary>Flags by which other machines learn of a shot. The bits above them say how far the bow was drawn.</summary>
    private const int Heavy = 1, Fire = 2, Untargeted = 4, Knife = 8;

    private CombatTargetComponent? target;
    private Action<CombatTargetComponent, Vector3>? onHit;
    // The arrow's place and velocity on its straight line. It is drawn higher, along an arc.
    private Vector3 linePoint, velocity;
    private float travelled, flightLength, arcHeight, bodyRadius, turnSpeed;

    /// <summary>Shows a shot that was fired on the host.</summary>
    /// <param name="value">The target's number in the session, or the direction in degrees if there is no target.</param>
    public static void OnRelay(Vector3 from, float value, byte flags)
    {
        CombatTargetComponent? target = null;
        var direction = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, value));
        if ((flags & Untargeted) == 0)
        {
            var found = RoguelikeNetworkManager.Find((uint)value);
            target = found != null ? found.Owner.GetInChildren<CombatTargetComponent>() : null;
            if (target == null) return;
            direction = target.Position - from;
        }
        Kind kind = new(IsHeavy: (flags & Heavy) != 0, Burns: (flags & Fire) != 0, IsKnife: (flags & Knife) != 0, Draw: (flags >> 4) / 15f);
        Loose(from, direction, target, kind, null);
        if (kind.IsHeavy) ImpactFx.BowRelease(from, direction, kind.Draw);
        if (RoguelikeHarness.Active)
            Log.Info(
                $"[Roguelike] client arrow relay at {(target != null ? target.Name : "nothing")}{(kind.IsHeavy ? " heavy" : "")}{(kind.Burns ? " fire" : "")}");
    }

    /// <summary>Shoots an arrow or throws a knife, on all machines if it can hit.</summary>
    /// <param name="forward">Direction of the flight if there is no target.</param>
    /// <param name="onHit">Called with the victim and the place, or null for an arrow that is only shown.</param>
    public static Arrow Loose(
        Vector3 from, Vector3 forward, CombatTargetComponent? target, Kind kind, Action<CombatTargetComponent, Vector3>? onHit)
    {
        var flat = Ground.Flat(forward);
        var aim = target != null ? target.AimPoint.Position : from + BowShot.Range * (flat.LengthSquared() > 1e-4f ? flat.Unit() : Vector3.UnitZ);
        var facing = Rotations.Look(aim - from + new Vector3(0, 0, .001f));
        var arrow = BowVisual.MakeArrow(kind.IsHeavy, kind.Burns, from, facing, kind.IsKnife).Add<Arrow>();
        (arrow.target, arrow.onHit, arrow.linePoint) = (target, onHit, from);
        arrow.velocity = (aim - from).Unit() * BowShot.ArrowSpeed;
        arrow.flightLength = MathF.Max(1, Vector3.Distance(from, aim));
        arrow.arcHeight = MathF.Min(1.2f, .05f * arrow.flightLength);
        arrow.bodyRadius = target != null ? MeleeStrike.BodyRadius(target) : 0;
        arrow.turnSpeed = PvpRules.ArrowTurnDegrees(target != null && target.Get<PlayerController>() != null, TurnSpeed);
        arrow.Place(0);
        if (onHit is not null) Relay(from, forward, target, kind);
        return arrow;
    }

    protected override void OnUpdate()
    {
        var steps = Math.Max(1, (int)MathF.Ceiling(Clock.Delta * BowShot.ArrowSpeed / SubStep));
        var seconds = Clock.Delta / steps;
        for (var i = 0; i < steps; i++)
        {
            // Guests learn of a death before the arrow that brought it lands on their screens.
            var canHit = target != null && (target.IsAlive || onHit is null);
            if (canHit) Home(target!, seconds);
            linePoint += velocity * seconds;
            travelled += BowShot.ArrowSpeed * seconds;
            if (canHit && Touches(target!))
            {
                if (onHit is not null) onHit(target!, linePoint);
                else if (RoguelikeHarness.Active) Log.Info($"[Roguelike] client arrow landed on {target!.Name}");
                BowVisual.LeaveStreak(Owner);
                Owner.Destroy();
                return;
            }
            if (travelled <= MaxFlight && travelled <= flightLength + Overshoot) continue;
            if (RoguelikeHarness.Active) Log.Info($"[Roguelike] arrow missed {(target != null ? target.Name : "(gone)")}");
            Owner.Destroy();
            return;
        }
        Place(Math.Clamp(travelled / flightLength, 0, 1));
    }

    private static void Relay(Vector3 from, Vector3 forward, CombatTargetComponent? target, Kind kind)
    {
        var id = RoguelikeNetworkManager.IdOf(target);
        var flags = (kind.IsHeavy ? Heavy : 0) | (kind.Burns ? Fire : 0) | (id == 0 ? Untargeted : 0) | (kind.IsKnife ? Knife : 0)
            | (int)MathF.Round(Math.Clamp(kind.Draw, 0, 1) * 15) << 4;
        CoopFx.Send(CoopFx.Kind.Arrow, from, id > 0 ? id : Ground.Yaw(forward), (byte)flags, reliable: true);
    }

    /// <summary>Turns the flight toward the target.</summary>
    private void Home(CombatTargetComponent prey, float seconds)
    {
        var wanted = prey.AimPoint.Position - linePoint;
        var degreesOff = Angles.Between(velocity, wanted);
        if (degreesOff > 0) velocity = Vectors.Swing(velocity, wanted.Unit() * BowShot.ArrowSpeed, turnSpeed * seconds / degreesOff);
    }

    private bool Touches(CombatTargetComponent prey)
    {
        Vector3 feet = prey.Position, body = prey.AimPoint.Position - feet;
        var share = body.LengthSquared() > 1e-4f ? Math.Clamp(Vector3.Dot(linePoint - feet, body) / body.LengthSquared(), 0, 1) : 0;
        return Vector3.Distance(linePoint, feet + body * share) <= bodyRadius + HitMargin;
    }

    /// <summary>Draws the arrow at a share of its arc, from 0 to 1.</summary>
    private void Place(float share)
    {
        Transform.Position = linePoint + Vector3.UnitY * (4 * arcHeight * share * (1 - share));
        var direction = velocity + Vector3.UnitY * ((1 - 2 * share) * 4 * arcHeight / flightLength * BowShot.ArrowSpeed);
        if (direction.LengthSquared() > 1e-4f) Transform.Rotation = Rotations.Look(direction);
    }

    /// <param name="IsHeavy">Whether it is the strong shot of a drawn bow, which can be seen and felt.</param>
    /// <param name="Draw">How far the bow was drawn, from 0 to 1.</param>
    public readonly record struct Kind(bool IsHeavy = false, bool Burns = false, bool IsKnife = false, float Draw = 0);
}
