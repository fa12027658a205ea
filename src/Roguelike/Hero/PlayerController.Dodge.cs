namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private const string DodgeSource = "dodge";

    private float lastDodgeTime = -99, previousDodgeTime = -99;
    private bool perfectThisDodge;

    public bool IsDodging { get; private set; }

    private int DodgeCharges => Stats != null ? Stats.DodgeCharges : 1;

    /// <summary>With two dodges in hand the cooldown counts from the one before the last.</summary>
    public static bool DodgeChargeReady(float now, float last, float previous, float cooldown, int charges) =>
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
            JuiceKit.SlamDust(At, .35f);
            JuiceKit.PlayDodge(At);
            FeelOwn(0, 0, 0, 6);
            CheckPerfectDodge();
            Protection.SetEvasion(DodgeSource, 1);
            if (rig != null) rig.Dodge(Kit.DodgeDuration);
            var direction = ViewRelative(CameraYaw, moveIntent);
            direction = (direction.LengthSquared() < .01f ? Forward with { Y = 0 } : direction).Unit();
            FaceYaw(YawOf(direction));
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
        // Back to the foe, unless he steers or acts.
        for (var turning = 0f; turning < .2f; turning += Clock.Delta)
        {
            if (LockedTarget == null || IsDodging || actionLocked || lastCommands.Move.LengthSquared() >= .01f) yield break;
            var way = (LockedTarget.Position - At) with { Y = 0 };
            if (way.LengthSquared() > .01f) TurnToward(way, 1080);
            yield return Wait.Frame;
        }
    }

    private void CheckPerfectDodge()
    {
        foreach (var giant in SceneQuery.All<UlmarGiant>())
            if (Slips(giant, giant.Transform.Position, 4.5f)) return;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (Slips(thrall, thrall.Transform.Position, 3.2f)) return;
        if (AbrekAmbusher.PounceLandingOn(this) || SeskaMoves.LandingOn(this)) RewardPerfectDodge();
    }

    private bool Slips(IWindupTelegraph foe, Vector3 from, float range)
    {
        if (!foe.IsWindingUp || foe.StrikeAt - Clock.Now > Kit.PerfectDodgeWindow
            || ((from - At) with { Y = 0 }).Length() > range) return false;
        RewardPerfectDodge();
        return true;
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
        Log.Info("[Roguelike] perfect dodge");
    }
}
