namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private const string DodgeSource = "dodge";

    /// <summary>Metres within which a foe's blow makes a dodge perfect.</summary>
    private const float BlowNear = 3.2f, GiantBlowNear = 4.5f;

    /// <summary>Seconds from the end of a foe's wind-up within which his blow lands.</summary>
    private const float ContactSeconds = .15f;

    private double lastDodgeTime = LongAgo, previousDodgeTime = LongAgo, slipsUntil = LongAgo;
    private bool perfectThisDodge;

    public bool IsDodging { get; private set; }

    /// <summary>Whether a dodge is available. With two charges, the cooldown counts from the dodge before the last one.</summary>
    public static bool DodgeChargeReady(double now, double lastDodge, double dodgeBefore, float cooldown, int charges) =>
        now >= (charges >= 2 ? dodgeBefore : lastDodge) + cooldown;

    public bool DodgeReady() => DodgeChargeReady(
        Clock.Now, lastDodgeTime, previousDodgeTime, Kit.DodgeCooldown * Stats.DodgeCooldownMultiplier, Stats.DodgeCharges);

    /// <summary>Called when a rival's blow has missed the hero, which makes his dodge perfect.</summary>
    public void SlippedRivalBlow(CombatTargetComponent rival)
    {
        if (!IsDodging || perfectThisDodge) return;
        Log.Info($"[PvP] perfect dodge: {PvpMatch.Name(Owner)} slipped {PvpMatch.Name(rival.Owner)}'s blow");
        RewardPerfectDodge();
    }

    private IEnumerator<Wait> DodgeRoutine(Vector2 moveIntent)
    {
        previousDodgeTime = lastDodgeTime;
        lastDodgeTime = Clock.Now;
        IsDodging = true;
        perfectThisDodge = false;
        try
        {
            OnDodge?.Invoke();
            CoopFx.Show(CoopFx.Kind.SpawnDust, At, .35f);
            JuiceKit.PlayEverywhere(SharedSound.Dodge, At);
            FeelOwn(hitstop: 0, shake: 0, shakeSeconds: 0, fovPunch: 6);
            CheckPerfectDodge();
            Run(Evade());
            rig.Dodge(Kit.DodgeDuration);
            var direction = AimDodge(moveIntent);
            // A later press mustn't turn this dodge.
            var aimedUntil = dodgeAimedUntil;
            for (var elapsed = 0f; elapsed < Kit.DodgeDuration && !IsDead; elapsed += Clock.Delta)
            {
                if (!Points(moveIntent) && Points(bufferedMove) && Clock.RealNow <= aimedUntil) direction = AimDodge(moveIntent = bufferedMove);
                MoveAlongGround(direction * Kit.DodgeSpeed);
                yield return Wait.Frame;
            }
        }
        finally
        {
            IsDodging = false;
        }
        if (IsDead) yield break;
        // This frame's update didn't let the hero walk, since he was still dodging. Without this he would stand still for a frame.
        Walk();
        // The hero turns back to the locked foe, unless he moves or acts.
        for (var turning = 0f; turning < .2f; turning += Clock.Delta)
        {
            if (LockedTarget == null || IsDodging || actionLocked || lastCommands.Move.LengthSquared() >= .01f) yield break;
            var toTarget = Ground.Flat(LockedTarget.Position - At);
            if (toTarget.LengthSquared() > .01f) TurnToward(toTarget, 1080);
            yield return Wait.Frame;
        }
    }

    /// <summary>Turns the hero where the stick points, if it does, and returns the direction of his dodge.</summary>
    private Vector3 AimDodge(Vector2 move)
    {
        var direction = (Points(move) ? ViewRelative(CameraYaw, move) : Ground.Flat(Forward)).Unit();
        FaceYaw(Ground.Yaw(direction));
        return direction;
    }

    /// <summary>Lets blows miss the hero during his dodge, and the one that he has slipped even if it lands afterwards.</summary>
    private IEnumerator<Wait> Evade()
    {
        Protection.SetEvasion(DodgeSource, 1);
        while (IsDodging || !IsDead && Clock.Now < slipsUntil) yield return Wait.Frame;
        Protection.Clear(DodgeSource);
    }

    /// <summary>Rewards a dodge that begins just before a foe's blow would land nearby.</summary>
    private void CheckPerfectDodge()
    {
        var lands = AbrekAmbusher.PounceLandingOn(this) || SeskaMoves.LandingOn(this) ? Clock.Now + Kit.PerfectDodgeWindow : LongAgo;
        foreach (var foe in SceneQuery.All<Foe>())
            if (foe.IsWindingUp && foe.StrikeAt - Clock.Now <= Kit.PerfectDodgeWindow
                && Ground.Distance(foe.Transform.Position, At) <= (foe is UlmarGiant ? GiantBlowNear : BlowNear))
                lands = Math.Max(lands, foe.StrikeAt);
        if (lands == LongAgo) return;
        slipsUntil = lands + ContactSeconds;
        RewardPerfectDodge();
    }

    private void RewardPerfectDodge()
    {
        perfectThisDodge = true;
        // The dodge costs nothing, and the hero can dodge again at once.
        lastDodgeTime = Stats.DodgeCharges >= 2 ? previousDodgeTime : LongAgo;
        previousDodgeTime = LongAgo;
        GrantCounterWindow(1.5f);
        FeelOwn(hitstop: .1f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        CoopFx.Show(CoopFx.Kind.PerfectDodge, At + Vector3.UnitY * 1.6f);
        Events.RaisePerfectDodged();
        Log.Info(LogMarkers.PerfectDodge);
    }
}
