namespace Roguelike.Foes;

public sealed partial class SarmakMoves
{
    /// <summary>Metres that the tail reaches.</summary>
    public const float TailReach = 6.5f;

    /// <summary>Metres that the sweeping breath reaches.</summary>
    public const float SweepReach = 10.5f;

    /// <summary>Degrees that the swept fire covers at each moment, half of them on either side of its middle.</summary>
    public const float SweepBreadth = 30;

    /// <summary>Metres across the lane of fire.</summary>
    public const float FlameWidth = 2.2f;

    /// <summary>Degrees that the tail sweeps.</summary>
    public const float TailArc = 240;

    /// <summary>Seconds of the death's parts.</summary>
    private const float DeathRearSeconds = .9f, DeathThrashSeconds = 1.3f, DeathFallSeconds = .5f, DeathRestSeconds = 2;

    /// <summary>Seconds before the fire in which its lane stands still, which is the moment to roll away.</summary>
    private const float FlameLock = .18f;

    /// <summary>Degrees between the rows of burning ground that a sweep leaves.</summary>
    private const float FireStepDegrees = 20;

    private IEnumerator<Wait> Bite()
    {
        const float lungeSeconds = .13f;
        Busy = true;
        var windup = SyncWindup(BiteWindup);
        biteAt = Clock.Now + windup + lungeSeconds;
        var (root, prey) = BiteReach();
        // To a hero who stands close, the head that draws back is out of sight.
        using var warning = JuiceKit.DangerMarker(Ground.Flat(prey), 1.4f, windup + lungeSeconds);
        yield return Wait.For(Tween(windup, progress =>
        {
            PoseBiteWindup(progress);
            (root, prey) = BiteReach();
            if (warning != null) warning.Transform.Position = prey with { Y = warning.Transform.Position.Y };
        }));
        (rig.HoldAim, rig.TurnBoost, rig.LungePoint) = (true, 8, prey);
        yield return Wait.For(Tween(lungeSeconds, PoseBiteLunge));
        (rig.JawOpen, rig.LungeWeight) = (0, 1);
        Struck?.Invoke("bite", prey, (prey - root).Unit());
        biteAt = -1;
        yield return Wait.Seconds(.1f);
        yield return Wait.For(Tween(.5f, PoseBiteRecover(rig.HeadOffset)));
        ClearPose();
        Busy = false;
    }

    /// <summary>Returns the base of the neck, and the point at which a bite would close on the target now.</summary>
    private (Vector3 Root, Vector3 Prey) BiteReach()
    {
        var root = rig.NeckBasePosition;
        var prey = rig.Target != null ? rig.Target.Position + Vector3.UnitY * .9f : root + Transform.Forward * rig.Reach;
        return (root, root + (prey - root).ClampLength(.92f * rig.Reach));
    }

    /// <summary>Breathes fire down a lane that follows the target almost to the end.</summary>
    private IEnumerator<Wait> Flame()
    {
        Busy = true;
        var windup = ShortenWindup(1.1f);
        var aim = TargetGround();
        using var lane = JuiceKit.DangerLane(MouthGround, aim - MouthGround, (aim - MouthGround).Length() + 3, FlameWidth, windup);
        var glow = AddGlow();
        ThroatBared = true;
        yield return Wait.For(Tween(windup, progress =>
        {
            PoseFlameWindup(progress, aim);
            SetGlow(glow, progress);
            // The head holds its aim from the moment when the lane stands still.
            if (rig.HoldAim) return;
            if (progress < 1 - FlameLock / windup)
            {
                aim = TargetGround();
                if (lane != null) PlaceLane(lane.Transform, MouthGround, aim);
                return;
            }
            rig.HoldAim = true;
            JuiceKit.DangerMarker(aim, 1.3f, FlameLock + .25f);
        }));
        ThroatBared = false;
        rig.HoldAim = true;
        jetEnd = aim + (aim - MouthGround).Unit() * 1.5f;
        var fire = AddGroundFire(MouthGround, jetEnd);
        ShowJet(true);
        try
        {
            yield return Wait.For(Tween(1.4f, progress =>
            {
                PoseFlame(progress, aim);
                MoveToMouth(glow);
                Struck?.Invoke("flame", MouthGround, jetEnd);
            }));
        }
        finally
        {
            fire.Destroy(.4f);
        }
        ShowJet(false);
        if (Raging && UlmarGiant.RageMechanics) BurnLane(MouthGround, jetEnd);
        RemoveGlow(glow);
        rig.HoldAim = false;
        yield return Wait.For(Settle(.6f));
        Busy = false;
    }

    /// <summary>Breathes fire from one side to the other. The ground behind it keeps burning.</summary>
    private IEnumerator<Wait> Sweep()
    {
        const float breathSeconds = 1.1f;
        Busy = true;
        var (root, arc) = (NeckGround, SweepArc);
        var windup = SyncWindup(1.1f);
        var aim = TargetGround();
        var centre = (aim - root).Unit();
        // The head would otherwise follow a hero who runs behind the serpent, and look away from its own fire.
        rig.AimPoint = aim;
        using var warning = JuiceKit.DangerSector(root, centre, SweepReach, arc + SweepBreadth, windup + breathSeconds / 2);
        var glow = AddGlow();
        yield return Wait.For(Tween(windup, progress =>
        {
            PoseSweepWindup(progress);
            SetGlow(glow, progress);
        }));
        (rig.HoldAim, rig.TurnBoost) = (true, 6);
        ShowJet(true);
        SceneObject zone = new("SarmakFireZone");
        zone.Destroy(breathSeconds + ZoneSeconds + .5f);
        var burningSteps = 0;
        yield return Wait.For(Tween(breathSeconds, progress =>
        {
            PoseSweep(progress);
            var angle = Smooth.Ease(progress) * arc;
            var direction = Bearing(angle);
            jetEnd = root + direction * SweepReach;
            MoveToMouth(glow);
            Struck?.Invoke("sweep", root, direction);
            for (; FireStepDegrees * burningSteps <= MathF.Min(angle, arc); burningSteps++)
                LayFire(zone, root, Bearing(FireStepDegrees * burningSteps));
        }));
        ShowJet(false);
        RemoveGlow(glow);
        (rig.HoldAim, rig.AimPoint) = (false, null);
        yield return Wait.For(Settle(.7f));
        Busy = false;

        // Returns the direction at so many degrees from the beginning of the sweep.
        Vector3 Bearing(float angle) => Vector3.Transform(centre, Rotations.About(Vector3.UnitY, angle - arc / 2));
    }

    private IEnumerator<Wait> Volley()
    {
        Busy = true;
        var glow = AddGlow();
        ThroatBared = WaveManager.Tuned(BalanceNumbers.SarmakThroatVolley, 0) > .5f;
        yield return Wait.For(Tween(ShortenWindup(.9f), progress =>
        {
            PoseVolleyWindup(progress);
            SetGlow(glow, progress);
        }));
        ThroatBared = false;
        rig.HoldAim = true;
        for (var i = 0; i < VolleyBalls + (Raging ? RageVolleyBalls : 0); i++)
        {
            MoveToMouth(glow);
            Struck?.Invoke("volley", Mouth, new(i, 0, 0));
            yield return Wait.For(Tween(.25f, PoseRecoil(rig.PitchOffset)));
        }
        RemoveGlow(glow);
        rig.HoldAim = false;
        yield return Wait.For(Settle(.5f));
        Busy = false;
    }

    private IEnumerator<Wait> Ring()
    {
        Busy = true;
        var windup = SyncWindup(1);
        using var warning = JuiceKit.DangerMarker(Ground.Flat(Transform.Position), 3.5f, windup);
        yield return Wait.For(Tween(windup, PoseRingRear));
        yield return Wait.For(Tween(.15f, PoseRingSlam));
        Struck?.Invoke("ring", Ground.Flat(Transform.Position), default);
        yield return Wait.For(Settle(.6f));
        Busy = false;
    }

    private IEnumerator<Wait> TailSweep()
    {
        const float lashSeconds = .35f;
        Busy = true;
        var windup = SyncWindup(.9f);
        var centre = Ground.Flat(Transform.Position);
        var toward = Ground.Heading(TargetGround() - centre, Transform.Forward);
        using var warning = JuiceKit.DangerSector(centre, toward, TailReach, TailArc, windup + lashSeconds / 2);
        yield return Wait.For(Tween(windup, PoseTailDraw));
        Struck?.Invoke("tail", centre, toward);
        GameFeel.ShakeAt(centre, .35f, .3f, 24);
        ImpactFx.GroundDust(centre + toward * (.6f * TailReach), 2);
        yield return Wait.For(Tween(lashSeconds, PoseTailLash));
        yield return Wait.For(Tween(.5f, PoseTailReturn));
        rig.TailFlick = 0;
        yield return Wait.For(Settle(.1f));
        Busy = false;
    }

    private IEnumerator<Wait> Flinch()
    {
        yield return Wait.For(Tween(.45f, PoseFlinch));
        ClearPose();
    }

    /// <summary>Rears, thrashes and falls across its own coil, and its fire goes out.</summary>
    private IEnumerator<Wait> Death()
    {
        Busy = true;
        // Its fall is worth seeing as a whole. Once it lies there, the coils would only hide the victor.
        var thinning = Get<CoverThinning>()!;
        thinning.IsOff = true;
        yield return Wait.For(Tween(DeathRearSeconds, PoseDeathRear));
        (rig.HoldAim, rig.TurnBoost) = (true, 6);
        yield return Wait.For(Tween(DeathThrashSeconds, PoseDeathThrash));
        yield return Wait.For(Tween(DeathFallSeconds, PoseDeathFall(rig.YawOffset)));
        rig.Collapse = 1;
        thinning.IsOff = false;
        GameFeel.ShakeAt(MouthGround, 1, .55f, 40);
        ImpactFx.GroundSlam(MouthGround, 3.5f);
        ImpactFx.GroundDust(MouthGround, 2.5f);
        var skins = Owner.GetAllInChildren<SkinnedMeshRenderer>();
        foreach (var skin in skins) skin.OwnMaterials();
        var steamed = false;
        yield return Wait.For(Tween(DeathRestSeconds, progress =>
        {
            PoseDeathSettle(progress);
            if (!steamed && progress > .35f)
            {
                steamed = true;
                ImpactFx.DeathPuff(Mouth, .7f);
            }
            var brightness = 1 - .7f * Smooth.Ease(Math.Clamp((progress - .4f) / .6f, 0, 1));
            foreach (var skin in skins)
                if (skin != null) skin.Material!.Colour = new(brightness, brightness, brightness);
        }));
        rig.TailFlick = 0;
    }
}
