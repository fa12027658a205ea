namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private const string DodgeSource = "dodge";

    /// <summary>Metres within which a foe's blow makes a dodge perfect.</summary>
    private const float BlowNear = 3.2f, GiantBlowNear = 4.5f;

    /// <summary>Degrees to either side of a foe within which his blow may also hit those for whom it isn't meant.</summary>
    private const float BlowSide = 75;

    /// <summary>Seconds from the end of a foe's wind-up within which his blow lands.</summary>
    private const float ContactSeconds = .15f;

    /// <summary>Seconds after a dodge in which ground that has just caught fire doesn't burn the hero yet, so that he can leave it.</summary>
    private const float FreshFireSeconds = .5f;

    private double lastDodgeTime = LongAgo, previousDodgeTime = LongAgo, slipsUntil = LongAgo;
    // When and where the latest dodge began.
    private double dodgeBegan = LongAgo;
    private Vector3 dodgedFrom;
    private bool perfectThisDodge;

    public bool IsDodging { get; private set; }

    private int DodgeCharges => Stats != null ? Stats.DodgeCharges : 1;

    /// <summary>Whether a dodge is available. With two charges, the cooldown counts from the dodge before the last one.</summary>
    public static bool DodgeChargeReady(double now, double lastDodge, double dodgeBefore, float cooldown, int charges) =>
        now >= (charges >= 2 ? dodgeBefore : lastDodge) + cooldown;

    public bool DodgeReady() => DodgeChargeReady(
        Clock.Now, lastDodgeTime, previousDodgeTime,
        Kit.DodgeCooldown * (Stats != null ? Stats.DodgeCooldownMultiplier : 1), DodgeCharges);

    /// <summary>
    /// Whether a blow that lands now misses the hero because he began to dodge just before. That makes his dodge perfect, unless the blow
    /// leaves fire that burns him all the same.
    /// </summary>
    /// <param name="lasts">Whether the blow itself goes on for a while, as a breath of fire does, so that he must get out of it.</param>
    /// <param name="window">Seconds before the blow in which he may begin to dodge, if they are more than his class has.</param>
    public bool Slips(CombatTargetComponent attacker, in Danger blow, bool lasts = false, float window = 0)
    {
        if (!HasDodged(attacker, blow, window)) return false;
        attacker.Get<IExposedByDodge>()?.Slipped(this);
        if (!perfectThisDodge) Run(ConfirmSlip(lasts ? blow : null));
        return true;
    }

    /// <summary>
    /// Called when a breath that sweeps over the ground has passed the hero without hurting him. That makes his dodge perfect, even though
    /// the ground behind the breath burns.
    /// </summary>
    /// <param name="sweep">All that the breath burns on its way.</param>
    public void SlippedSweep(CombatTargetComponent attacker, in Danger sweep)
    {
        if (!perfectThisDodge && HasDodged(attacker, sweep)) RewardPerfectDodge();
    }

    /// <summary>Whether ground that caught fire at a point in time spares the hero, who has just dodged.</summary>
    public bool HasTimeToLeave(double fireSince) =>
        dodgeBegan - fireSince < FreshFireSeconds && Clock.Now - dodgeBegan < Kit.DodgeDuration + FreshFireSeconds;

    /// <summary>Called when a rival's blow has missed the hero, which makes his dodge perfect.</summary>
    public void SlippedRivalBlow(CombatTargetComponent rival)
    {
        if (!IsDodging || perfectThisDodge) return;
        Log.Info($"[PvP] perfect dodge: {PvpMatch.Name(Owner)} slipped {PvpMatch.Name(rival.Owner)}'s blow");
        RewardPerfectDodge();
    }

    /// <summary>Whether the hero began to dodge just before now, and a blow covers a part of his way.</summary>
    private bool HasDodged(CombatTargetComponent attacker, in Danger blow, float window = 0)
    {
        if (IsDead || Clock.Now - dodgeBegan > MathF.Max(Kit.PerfectDodgeWindow, window)) return false;
        if (Targetable == null || !Targetable.IsHostileTo(attacker.Team)) return false;
        // Some blows follow him at first, and then land on his way.
        for (var share = 0f; share <= 1; share += .25f)
            if (blow.Covers(Vector3.Lerp(dodgedFrom, At, share))) return true;
        return false;
    }

    private IEnumerator<Wait> DodgeRoutine(Vector2 moveIntent)
    {
        previousDodgeTime = lastDodgeTime;
        lastDodgeTime = dodgeBegan = Clock.Now;
        dodgedFrom = At;
        IsDodging = true;
        perfectThisDodge = false;
        try
        {
            OnDodge?.Invoke();
            CoopFx.Show(CoopFx.Kind.SpawnDust, At, .35f);
            JuiceKit.PlayEverywhere(SharedSound.Dodge, At);
            FeelOwn(hitstop: 0, shake: 0, shakeSeconds: 0, fovPunch: 6);
            CheckPerfectDodge();
            Protection.SetEvasion(DodgeSource, 1);
            if (rig != null) rig.Dodge(Kit.DodgeDuration);
            var direction = HeadingFor(moveIntent);
            FaceYaw(Ground.Yaw(direction));
            for (var elapsed = 0f; elapsed < Kit.DodgeDuration && !IsDead; elapsed += Clock.Delta)
            {
                MoveAlongGround(direction * Kit.DodgeSpeed);
                yield return Wait.Frame;
            }
        }
        finally
        {
            IsDodging = false;
            EndEvasion();
        }
        if (IsDead) yield break;
        if (Clock.Now < slipsUntil) Run(OutlastBlow());
        // This frame's update didn't let the hero walk, since he was still dodging. Without this he would stand still for a frame.
        Walk();
        // The hero turns back to the locked foe, unless he moves or acts.
        for (var turning = 0f; turning < .2f; turning += Clock.Delta)
        {
            if (LockedTarget == null || IsDodging || actionLocked || IsSteered) yield break;
            var toTarget = Ground.Flat(LockedTarget.Position - At);
            if (toTarget.LengthSquared() > .01f) TurnToward(toTarget, 1080);
            yield return Wait.Frame;
        }
    }

    /// <summary>Ends the dodge's evasion, unless the blow that the hero slipped has yet to land.</summary>
    private void EndEvasion()
    {
        if (!IsDodging && (IsDead || Clock.Now >= slipsUntil)) Protection.Clear(DodgeSource);
    }

    /// <summary>Lets the slipped blow miss the hero even if it lands after his dodge.</summary>
    private IEnumerator<Wait> OutlastBlow()
    {
        while (!IsDead && Clock.Now < slipsUntil) yield return Wait.Frame;
        EndEvasion();
    }

    /// <summary>
    /// Rewards a dodge at once if it begins just before a blow that is sure to land on the hero, or close to him. With all others it is
    /// rewarded when they land.
    /// </summary>
    private void CheckPerfectDodge()
    {
        var slips = AbrekAmbusher.PounceLandingOn(this) || SeskaMoves.SlippedBy(this);
        foreach (var foe in SceneQuery.All<Foe>())
            slips |= foe.IsWindingUp && foe.Windup is Windup.Strike or Windup.Twist && foe.StrikeAt - Clock.Now <= Kit.PerfectDodgeWindow
                && Ground.Distance(foe.Transform.Position, At) <= (foe is UlmarGiant ? GiantBlowNear : BlowNear) && ComesThisWay(foe);
        // Where a great boss is about to breathe fire, he must get out of it as well.
        if (!slips || BurnZone.InDanger(At, out _)) return;
        slipsUntil = Clock.Now + Kit.PerfectDodgeWindow + ContactSeconds;
        RewardPerfectDodge();
    }

    /// <summary>Whether a foe's blow is meant for the hero, goes all around, or sweeps the side on which he stands.</summary>
    private bool ComesThisWay(Foe foe) =>
        foe.Target == Targetable || foe.Windup == Windup.Twist
        || Angles.Between(foe.Transform.Forward, Ground.Flat(At - foe.Transform.Position)) <= BlowSide;

    /// <summary>Rewards a dodge once it is certain that no fire burns the hero all the same.</summary>
    /// <param name="fire">Where the blow goes on burning; null if he must only keep clear of other fires.</param>
    private IEnumerator<Wait> ConfirmSlip(Danger? fire)
    {
        bool isInFire;
        do
        {
            // Ground that the blow has set on fire burns from the next frame on.
            yield return Wait.Frame;
            if (IsDead || perfectThisDodge || BurnsWithin(0)) yield break;
            isInFire = fire is { } burning ? burning.Covers(At) : BurnZone.InDanger(At, out _);
        }
        while (IsDodging && (isInFire || BurnsWithin(Kit.DodgeSpeed * (float)(dodgeBegan + Kit.DodgeDuration - Clock.Now))));
        if (!isInFire) RewardPerfectDodge();
    }

    /// <summary>Whether ground has caught fire during the dodge under the hero's feet, or so many metres away from them.</summary>
    private bool BurnsWithin(float metres) =>
        Targetable != null && HazardPatch.BurnsSince(dodgeBegan, At, Targetable.Membership.Value, MathF.Max(metres, 0) + .5f);

    private void RewardPerfectDodge()
    {
        perfectThisDodge = true;
        // The dodge costs nothing, and the hero can dodge again at once.
        lastDodgeTime = DodgeCharges >= 2 ? previousDodgeTime : LongAgo;
        previousDodgeTime = LongAgo;
        GrantCounterWindow(1.5f);
        FeelOwn(hitstop: .1f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        CoopFx.Show(CoopFx.Kind.PerfectDodge, At + Vector3.UnitY * 1.6f, Seat);
        Events.RaisePerfectDodged();
        Log.Info(LogMarkers.PerfectDodge);
    }
}
