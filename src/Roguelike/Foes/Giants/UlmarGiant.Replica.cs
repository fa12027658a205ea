namespace Roguelike.Foes;

/// <summary>A giant on a guest's machine, while the host moves him. The movements of his body arrive as cues for its rig.</summary>
public sealed partial class UlmarGiant
{
    private Routine? warningRoutine;
    private bool replicaWindupLogged, replicaTintLogged;

    public void SetClientRage(bool on)
    {
        if (on == raging) return;
        raging = on;
        if (AppliedTint is { } tint) TintVisual(tint, on ? RageWash : BodyTint);
        if (on) JuiceKit.PlayRoar(At + Vector3.UnitY * 2, VoiceSeed);
        else if (!IsDead) ShowCalm();
        Log.Info($"[UlmarGiant] client rage {(on ? "starts" : "ends")} on {Name}");
    }

    public void ApplyClientTint(Colour tint)
    {
        if (!replicaTintLogged) Log.Info($"[UlmarGiant] client affix tint applied on {Name}");
        replicaTintLogged = true;
        TintVisual(tint, raging ? RageWash : BodyTint);
    }

    public override void SetClientWindup(bool winding, float remainingSeconds, Windup kind, float range)
    {
        if (!RoguelikeNetworkManager.IsRemoteClient || IsDead) return;
        if (!replicaWindupLogged) Log.Info($"[UlmarGiant] client telegraph active on {Name}");
        replicaWindupLogged = true;
        IsWindingUp = winding;
        // Only a heavy hit ends a wind-up long before its time, and the warning ends with it.
        var cancelled = Clock.Now < StrikeAt - .15f;
        if (winding || cancelled) warningRoutine?.Stop();
        if (!winding) LogWindupEnd("UlmarGiant", !cancelled);
        var seconds = remainingSeconds > 0 ? remainingSeconds : WindupSeconds;
        StrikeAt = Clock.Now + (winding ? seconds : 0);
        if (!winding) return;
        Windup = kind;
        // For these the giant roars, and the host sends that sound.
        if (kind is not (Windup.Ring or Windup.Cry)) Shout();
        if (kind == Windup.Heave) Millstone.Heave(Transform, Rig, Forward);
        var warning = kind switch
        {
            Windup.Strike => JuiceKit.DangerSector(At, Forward, range, AttackArc, seconds, Transform),
            Windup.Heave => JuiceKit.DangerLane(At, Forward, LaneLength, LaneWidth, seconds),
            Windup.Twist or Windup.Ring => JuiceKit.DangerSector(At, Forward, range, 360, seconds, Transform),
            Windup.Cone => JuiceKit.DangerSector(At, Forward, range, PkharmatBoss.BreathArc, seconds, Transform),
            Windup.Mark => JuiceKit.DangerMarker(At, PkharmatBoss.RingMarkRadius, seconds),
            _ => null,
        };
        if (warning != null) warningRoutine = Run(HoldWarning(warning));
    }

    private IEnumerator<Wait> HoldWarning(DangerMarkerPulse warning)
    {
        using (warning)
        {
            for (; IsWindingUp; warning.SetStrikeTime(StrikeAt)) yield return Wait.Frame;
            yield return Wait.Seconds(.5f);
        }
    }
}
