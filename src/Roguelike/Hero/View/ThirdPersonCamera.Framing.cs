namespace Roguelike.Hero;

/// <summary>
/// Adapts the view to the fight: it moves back for a crowd and further for a great boss, looks up for a giant's club, and steps aside if
/// a broad body hides the hero.
/// </summary>
public sealed partial class ThirdPersonCamera
{
    /// <summary>Metres around the hero in which foes count.</summary>
    private const float FightRadius = 9;

    /// <summary>Metres from which a giant's blow reaches him.</summary>
    private const float ClubReach = 6;

    /// <summary>Metres by which the view stands further back than usual, in a crowd and where all is calm.</summary>
    private const float CrowdDistance = 1, CalmDistance = -.8f;

    /// <summary>Metres by which the view looks higher for a giant's raised club.</summary>
    private const float ClubLook = .3f;

    /// <summary>Seconds without any foe after which all is calm.</summary>
    private const float CalmAfter = 2;

    /// <summary>Radius in metres from which a body hides the hero.</summary>
    private const float BroadRadius = .6f;

    /// <summary>Seconds for which it may.</summary>
    private const float HiddenSeconds = .25f;

    /// <summary>Degrees by which the view then moves aside, and by which it rises for each of them.</summary>
    private const float AsideDegrees = 12, RisePerSide = .5f;

    /// <summary>Degrees by which the camera stands lower than the chosen angle: in a fight, where all is calm, and for a great boss.</summary>
    private const float FightDegrees = 9, CalmDegrees = 13, BossDegrees = 17;

    /// <summary>Metres from the hero at which the camera stands for a great boss, and above him at which it looks.</summary>
    private const float BossDistance = 11, BossLookHeight = 2.6f;

    /// <summary>Smoothing times, in seconds, of the change to this view, and back where a wall leaves no room for it.</summary>
    private const float BossEase = .5f, RoomEase = .15f;

    /// <summary>Degrees by which the view is lowered to pass through a gateway.</summary>
    private const float GatewayDegrees = 32;

    /// <summary>Degrees by which the view is wider and steeper on a phone held upright, which shows little beside the hero.</summary>
    private const float UprightWiderDegrees = 22, UprightSteeperDegrees = 8;

    /// <summary>Metres by which it stands further back there.</summary>
    private const float UprightFurther = 3;

    private Eased side, lookUp, upright, bossShare;
    private double calmSince = double.PositiveInfinity, hiddenSince = double.PositiveInfinity;

    // Side of a broad body on which there is room: 1 or -1.
    private int sideSign = 1;

    private bool framesBoss;

    // Share of its distance that walls leave to the camera where it shows a great boss; 1 without one.
    private float bossRoom = 1;

    /// <summary>
    /// Shape of the screen, from 0 for a wide one to 1 for a phone held upright. The title screen has its own view, and counts as 0.
    /// </summary>
    private float UprightShare => LoweredAngle > 0 ? 0 : Math.Clamp(2 - 2f * Screen.Width / Screen.Height, 0, 1);

    /// <summary>Calls <see cref="SetBossFraming"/> on the scene's camera, if there is one.</summary>
    public static void FrameBoss(bool on)
    {
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null) camera.SetBossFraming(on);
    }

    /// <summary>Moves back and looks up, to show a great boss who would fill the view.</summary>
    public void SetBossFraming(bool on) => framesBoss = on;

    /// <summary>
    /// Measures <see cref="bossRoom"/>, wherever the camera stands: otherwise a lintel would push it to where all is free, let it return, and
    /// so on.
    /// </summary>
    private float FindBossRoom()
    {
        var wanted = BossDistance + upright * UprightFurther;
        var (walls, stones) = FindFree(Target!.Transform.Position + Vector3.UnitY * BossLookHeight, FindDirection(BossDegrees), wanted);
        return CountStones(walls, stones) / wanted;
    }

    /// <summary>Returns the distance of the camera and the degrees by which it stands lower, for the foes around the hero.</summary>
    private (float Distance, float Lower) FrameFight()
    {
        var heroBody = Target!.Targetable;
        if (heroBody == null) return (Distance, FightDegrees);
        var (crowd, anyFoe, clubRaised, heroHidden) = (0, false, false, false);
        var (eye, heart) = (Transform.Position, Target.Transform.Position + Vector3.UnitY);
        for (var i = 0; i < CombatTargetComponent.Live.Count; i++)
        {
            var foe = CombatTargetComponent.Live[i];
            if (!Hostiles.AreHostile(foe, heroBody)) continue;
            anyFoe = true;
            var away = Ground.Distance(foe.Position, heart);
            if (away > FightRadius) continue;
            crowd++;
            if (MeleeStrike.BodyRadius(foe) < BroadRadius) continue;
            // A giant alone is a crowd.
            crowd++;
            clubRaised |= away < ClubReach && foe.Get<Foe>() is { IsWindingUp: true };
            heroHidden |= Hides(foe, eye, heart);
        }
        calmSince = anyFoe ? double.PositiveInfinity : Math.Min(calmSince, Clock.Now);
        hiddenSince = heroHidden ? Math.Min(hiddenSince, Clock.Now) : double.PositiveInfinity;
        var stepsAside = Clock.Now - hiddenSince > HiddenSeconds || MathF.Abs(side) > 1 && heroHidden;
        side.Follow(stepsAside ? sideSign * AsideDegrees : 0, stepsAside ? .2f : .6f, Clock.RealDelta);
        lookUp.Follow(clubRaised ? ClubLook : 0, .25f, Clock.RealDelta);
        if (!anyFoe && PassesArch()) return (Distance + CalmDistance - upright * UprightFurther, GatewayDegrees + upright * UprightSteeperDegrees);
        return crowd > 1 ? (Distance + CrowdDistance, FightDegrees)
            : Clock.Now - calmSince > CalmAfter ? (Distance + CalmDistance, CalmDegrees) : (Distance, FightDegrees);
    }

    /// <summary>
    /// Whether the view is about to follow the hero through a gateway. It has to be lowered there, or it would pass through the stones.
    /// </summary>
    private bool PassesArch()
    {
        var (hero, look) = (Target!.Transform.Position, PlayerController.ViewRelative(Target.CameraYaw, Vector2.UnitY));
        foreach (var gate in ExitGate.Live)
        {
            if (gate == null || !gate.IsOpen) continue;
            var ahead = Vector3.Dot(look, gate.Out);
            var at = gate.Transform.PointToLocal(hero);
            // Metres by which the hero has passed the gateway in the direction of the view.
            var beyond = (at.Z - .7f) * MathF.Sign(ahead);
            // From further back, the view has to be lowered sooner.
            var near = beyond > -1.2f - upright * UprightFurther && beyond < 8;
            if (near && MathF.Abs(ahead) > .6f && MathF.Abs(at.X) < PassageLayout.HalfWidth + .5f) return true;
        }
        return false;
    }

    /// <summary>Whether a broad body stands between the camera and the hero. Also notes on which side of that body there is room.</summary>
    private bool Hides(CombatTargetComponent foe, Vector3 eye, Vector3 heart)
    {
        var look = Ground.Flat(heart - eye);
        var toFoe = Ground.Flat(foe.Position - eye);
        var length = look.Length();
        var (along, across) = (Vector3.Dot(toFoe, look) / length, (toFoe.X * look.Z - toFoe.Z * look.X) / length);
        if (along < 1 || along > length - .3f || MathF.Abs(across) > MeleeStrike.BodyRadius(foe) + .2f) return false;
        if (double.IsPositiveInfinity(hiddenSince)) sideSign = across > 0 ? 1 : -1;
        return true;
    }
}
