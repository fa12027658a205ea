namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Health that a blow must cost to make the thrall flinch.</summary>
    private const float StaggerThreshold = 8;

    /// <summary>Health that it must cost to stop what he does.</summary>
    private const float CancelThreshold = 45;

    /// <summary>Seconds by which all hits together can delay one of his blows.</summary>
    private const float MaxWindupPush = .45f;

    private const float StandBackSpeed = 3.6f;

    /// <summary>Seconds in which the thrall about bows and stands up again.</summary>
    private const float BowSeconds = .06f;

    private double staggerImmuneUntil, pacifiedUntil;
    private Eased shownBow;

    public bool IsPacified => Clock.Now < pacifiedUntil;

    /// <summary>Degrees by which the thrall bows, when he stands down or has spent himself.</summary>
    internal byte BowDegrees { get; set; }

    private bool IsUnstoppable => ability != null && ability.IsUnstoppable;

    /// <summary>Interrupts the thrall and makes him stagger for a while.</summary>
    public void Falter(float seconds)
    {
        if (IsDead || IsUnstoppable) return;
        CancelAction();
        staggeredUntil = Math.Max(staggeredUntil, Clock.Now + seconds);
        Run(StaggerFlinch());
    }

    /// <summary>Makes the thrall bow for a while, in which he attacks no opponent.</summary>
    public void Pacify(float seconds)
    {
        if (IsDead) return;
        pacifiedUntil = Math.Max(pacifiedUntil, Clock.Now + seconds);
        if (ability != null) ability.Cancel();
        CancelAction();
        Run(Bow(18, seconds));
    }

    /// <summary>Ends a bow, so that the thrall fights again.</summary>
    public void Rally()
    {
        pacifiedUntil = 0;
        if (!IsDead) Straighten();
    }

    /// <summary>Makes a pacified thrall step back from a place.</summary>
    public void StandBack(Vector3 from, float minDistance)
    {
        if (!IsPacified) return;
        var offset = -OffsetTo(from);
        var distance = offset.Length();
        if (distance >= minDistance || distance < .05f) return;
        Walk(offset.Unit() * StandBackSpeed);
        Face(-offset);
    }

    protected override void OnLateUpdate()
    {
        if (visual == null || shownBow == BowDegrees) return;
        shownBow.Follow(BowDegrees, BowSeconds, Clock.Delta);
        if (MathF.Abs(shownBow - BowDegrees) < .05f) shownBow = BowDegrees;
        visual.LocalRotation = Rotations.About(Vector3.UnitX, shownBow);
    }

    protected override void HandleWound(float loss)
    {
        var host = !RoguelikeNetworkManager.IsRemoteClient;
        // At a deadly blow only his death is heard.
        if (loss > 0 && Health!.CurrentHealth > 0) JuiceKit.PlayThrallPain(At + Vector3.UnitY * 1.2f, VoiceSeed);
        if (loss < StaggerThreshold || IsDead) return;
        // On a guest's machine the thrall only flinches. What the blow stops or delays arrives from the host.
        if (host)
        {
            if (IsUnstoppable) return;
            if (loss >= CancelThreshold)
            {
                if (Clock.Now < staggerImmuneUntil) return;
                staggerImmuneUntil = Clock.Now + 1.5f;
                if (IsWindingUp) Log.Info(LogMarkers.AttackCancelled);
                CancelAction();
                staggeredUntil = Clock.Now + .4f;
                Run(StaggerFlinch());
                return;
            }
            if (!swingCommitted) DelayWindup(.2f, MaxWindupPush);
        }
        if (!IsFlinching) Run(StaggerFlinch());
    }

    private IEnumerator<Wait> StaggerFlinch()
    {
        IsFlinching = true;
        if (Rig != null) Rig.Stagger(.22f, 16);
        yield return Wait.Seconds(.22f);
        IsFlinching = false;
    }

    private void Straighten() => BowDegrees = 0;

    /// <summary>Bows for some seconds.</summary>
    internal IEnumerator<Wait> Bow(byte degrees, float seconds)
    {
        BowDegrees = degrees;
        yield return Wait.Seconds(seconds);
        if (!IsDead) Straighten();
    }
}
