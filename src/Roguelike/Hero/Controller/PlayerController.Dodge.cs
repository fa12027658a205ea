namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private const string DodgeSource = "dodge";

    /// <summary>How near a blow must be for a roll to count as slipping it.</summary>
    private const float BlowNear = 3.2f, GiantBlowNear = 4.5f;

    private double lastDodgeTime = -99, previousDodgeTime = -99;
    private bool perfectThisDodge;

    public bool IsDodging { get; private set; }

    private int DodgeCharges => Stats != null ? Stats.DodgeCharges : 1;

    /// <summary>With two dodges in hand the cooldown counts from the one before the last.</summary>
    public static bool DodgeChargeReady(double now, double last, double previous, float cooldown, int charges) =>
        now >= (charges >= 2 ? previous : last) + cooldown;

    public bool DodgeReady() => DodgeChargeReady(
        Clock.Now, lastDodgeTime, previousDodgeTime,
        Kit.DodgeCooldown * (Stats != null ? Stats.DodgeCooldownMultiplier : 1), DodgeCharges);

    /// <summary>A rival's blow went past him.</summary>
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
            JuiceKit.Everywhere(Heard.Dodge, At);
            FeelOwn(0, 0, 0, 6);
            CheckPerfectDodge();
            Protection.SetEvasion(DodgeSource, 1);
            if (rig != null) rig.Dodge(Kit.DodgeDuration);
            var direction = ViewRelative(CameraYaw, moveIntent);
            direction = (direction.LengthSquared() < .01f ? Ground.Flat(Forward) : direction).Unit();
            FaceYaw(Ground.Yaw(direction));
            for (var elapsed = 0f; elapsed < Kit.DodgeDuration; elapsed += Clock.Delta)
            {
                Glide(direction * Kit.DodgeSpeed);
                yield return Wait.Frame;
            }
        }
        finally
        {
            Protection.Clear(DodgeSource);
            IsDodging = false;
        }
        if (IsDead) yield break;
        // When he was to walk in this frame he still rolled, and would stand for as long as it is shown.
        Walk();
        // Back to the foe, unless he steers or acts.
        for (var turning = 0f; turning < .2f; turning += Clock.Delta)
        {
            if (LockedTarget == null || IsDodging || actionLocked || lastCommands.Move.LengthSquared() >= .01f) yield break;
            var way = Ground.Flat(LockedTarget.Position - At);
            if (way.LengthSquared() > .01f) TurnToward(way, 1080);
            yield return Wait.Frame;
        }
    }

    private void CheckPerfectDodge()
    {
        var slips = AbrekAmbusher.PounceLandingOn(this) || SeskaMoves.LandingOn(this);
        foreach (var foe in SceneQuery.All<Foe>())
            slips |= foe.IsWindingUp && foe.StrikeAt - Clock.Now <= Kit.PerfectDodgeWindow
                && Ground.Distance(foe.Transform.Position, At) <= (foe is UlmarGiant ? GiantBlowNear : BlowNear);
        if (slips) RewardPerfectDodge();
    }

    private void RewardPerfectDodge()
    {
        perfectThisDodge = true;
        lastDodgeTime = DodgeCharges >= 2 ? previousDodgeTime : -99;
        previousDodgeTime = -99;
        GrantCounterWindow(1.5f);
        FeelOwn(.1f, 0, 0, 0);
        CoopFx.Show(CoopFx.Kind.PerfectDodge, At + Vector3.UnitY * 1.6f);
        Events.RaisePerfectDodged();
        Log.Info(CountedLines.PerfectDodge);
    }
}
